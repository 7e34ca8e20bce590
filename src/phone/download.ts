/**
 * Opens documents: from the phone if already downloaded, else after a download that shows its progress in the row and
 * is added to the history. A browser uses its normal download.
 *
 *     readonly downloads = new Downloads(this);
 *     … downloadRow({ downloads: this.downloads, name: paper.fileName, url: appContext.fileServiceUrl + paper.path })
 */

import { appContext } from "#core/config";
import { constant } from "#core/constant";
import { outlivePage } from "#core/owner";
import { readJSON, writeJSON } from "#core/storage";
import { getSuffix } from "#core/texts";
import { getCurrentNetWork } from "#phone/network";
import { connection, shell } from "#phone/shell";
import { alert, ask, toast } from "#screen/dialogs";
import type { Host } from "#screen/page";

export interface Paper {
  /** The display name; with the URL it identifies the document in the history. */
  name: string;
  url: string;
}

/** One finished download. The knowledge base lists these, and the profile page counts them. */
export interface DownloadRecord {
  fileTrueName: string;
  /** In the phone's downloads folder. */
  fileName: string;
  suffix: string;
  fileSize: number;
  /** The source URL; older entries may lack it. */
  filePath?: string;
  /** Who downloaded it: others who log in on this phone neither see nor open it. Older entries lack it. */
  userId?: string | null;
}

const stored = (key: string): DownloadRecord[] => readJSON<DownloadRecord[]>(key) ?? [];

/** The user's own downloads on this phone. */
export const ownDownloads = (key: string = constant.KEY_STORE_DOC_FILE_JSON): DownloadRecord[] =>
  stored(key).filter(({ userId }) => !userId || userId === appContext.userId);

export interface DownloadSettings {
  /** Storage key of the download history. */
  historyKey?: string;
  /** Called when a download has finished, before the file opens. */
  onDone?: (paper: Paper) => void;
}

export class Downloads {
  /** Progress by URL, from 0 to 1; undefined while the size is unknown. */
  private readonly running = new Map<string, number | undefined>();
  private readonly historyKey: string;

  constructor(
    private readonly host: Host,
    private readonly settings: DownloadSettings = {},
  ) {
    this.historyKey = settings.historyKey ?? constant.KEY_STORE_DOC_FILE_JSON;
  }

  isRunning({ url }: Paper): boolean {
    return this.running.has(url);
  }

  share({ url }: Paper): number | undefined {
    return this.running.get(url);
  }

  /** Opens the document, downloading it first if needed. */
  async open(paper: Paper): Promise<void> {
    const phone = shell();
    if (!phone) return this.download(paper);
    if (this.isRunning(paper)) return;
    // Another document may have the same name.
    const kept = this.history.find(
      ({ fileTrueName, filePath }) => fileTrueName === paper.name && (!filePath || filePath === paper.url),
    );
    if (kept) return openDownloaded(kept.fileName);
    const isFree = phone.networkinfo.getCurrentType() === connection.CONNECTION_WIFI;
    const question = `当前网络是${getCurrentNetWork() || "移动网络"}请确认是否下载!`;
    if (isFree || (await ask(question, "温馨提示"))) await this.download(paper);
  }

  /** Fetches the document whatever the network, even if the phone has it already. */
  download(paper: Paper): Promise<void> {
    return outlivePage(() => this.fetch(paper));
  }

  private async fetch(paper: Paper): Promise<void> {
    if (!paper.url) return void toast("下载链接不存在，请联系管理员");
    const phone = shell();
    if (!phone) return saveInBrowser(paper);
    if (this.isRunning(paper)) return;
    const { token } = appContext;
    this.show(paper, undefined);
    phone.nativeUI.toast("开始下载...");
    try {
      const { fileName, size } = await phone.downloader.download(paper.url, (received, total) =>
        this.show(paper, total ? received / total : undefined),
      );
      // Another user may have logged in meanwhile.
      if (token !== appContext.token) return;
      this.record(paper, fileName, size);
      this.settings.onDone?.(paper);
      await openDownloaded(fileName);
    } catch (failure) {
      console.error("document not downloaded", failure);
      toast("下载失败", "error");
    } finally {
      this.running.delete(paper.url);
      this.host.render();
    }
  }

  get history(): DownloadRecord[] {
    return ownDownloads(this.historyKey);
  }

  /** Deletes a downloaded file and all its records. False if that failed, after telling the user why. */
  async remove(fileName: string): Promise<boolean> {
    try {
      await shell()!.downloader.remove(fileName);
    } catch (failure) {
      const { name, message } = failure as Error;
      // The record of a file that is gone would block a new download for good.
      if (name !== "NotFoundError") {
        alert(message);
        return false;
      }
    }
    writeJSON(
      this.historyKey,
      stored(this.historyKey).filter((record) => record.fileName !== fileName),
    );
    return true;
  }

  private record({ name, url }: Paper, fileName: string, fileSize: number): void {
    const { userId } = appContext;
    const file = { fileName, suffix: getSuffix(fileName), fileSize, filePath: url };
    writeJSON(this.historyKey, [...stored(this.historyKey), { fileTrueName: name, ...file, userId }]);
  }

  private show({ url }: Paper, share: number | undefined): void {
    this.running.set(url, share);
    this.host.render();
  }
}

/** Opens a file of the downloads folder with the phone's app for its type. */
export async function openDownloaded(fileName: string): Promise<void> {
  try {
    await shell()?.opener.open(fileName);
  } catch (failure) {
    alert(`无法打开此文件：${(failure as Error).message}`);
  }
}

function saveInBrowser({ name, url }: Paper): void {
  const link = document.createElement("a");
  Object.assign(link, { href: url, download: name, target: "_blank", rel: "noopener" });
  link.click();
}

/** Uploads documents, which the file service keeps with their names and sizes. */

import { rest } from "#core/config";
import { asReply, checkSession } from "#core/envelope";
import { readJSONText } from "#core/exchange";
import { notices } from "#core/notices";
import type { Endpoint } from "#core/service";
import { getSuffix } from "#core/texts";
import { send } from "#phone/upload";
import { toast } from "#screen/dialogs";

/** A document as the file service keeps it. */
export interface StoredPaper {
  cFileName: string;
  cOriginalName?: string;
  cFileSize?: number | string;
  [field: string]: unknown;
}

/** The file service's record, with the file's ending in small letters. */
export interface Enclosure extends StoredPaper {
  type?: string;
}

export const PAPER_TYPES = "pdf docx doc zip rar xls xlsx txt jpg png bmp jpeg gif".split(" ");
const PAPER_TIMEOUT = 300_000;

/**
 * Uploads a document, with the waiting indicator on and the back key disabled. Resolves with undefined on failure,
 * after a toast.
 */
export async function uploadPaper(endpoint: Endpoint, paper: File): Promise<StoredPaper | undefined> {
  const type = getSuffix(paper.name);
  // The service accepts "PDF" and "pdf", but not "Pdf".
  const isKnown = PAPER_TYPES.some((known) => type === known || type === known.toUpperCase());
  const fail = (text: string) => toast(text, "error");
  if (!isKnown) return void fail("不支持此类型的文件!");
  rest.backStatus = false;
  notices.showPreloader();
  try {
    const { ending, text, isStale } = await send(
      endpoint,
      { file: paper, folderName: "orderattm" },
      { timeout: PAPER_TIMEOUT },
    );
    if (ending === "timeout") return void fail("上传文件超时,请检查网络环境");
    const reply = asReply(readJSONText(text));
    if (String(reply.code) === "200" && reply.data) return reply.data as StoredPaper;
    // An expired session is renewed, or the next try would fail as well.
    checkSession(reply, isStale);
    return void fail(reply.message || "文件上传失败!");
  } finally {
    notices.hidePreloader();
    rest.backStatus = true;
  }
}

/** The page behind a shared execution bill's link: someone without an account adds the bill's photos in a browser. */
import { render } from "lit-html";
import { locate, plainPhoto, watermarkedPhoto } from "#areas/execution/sharedPage/photo";
import { type PhotoChange, pathsOf, withChanges } from "#areas/execution/sharedPage/photoChanges";
import {
  type Grant,
  loadBill,
  type PhotoItem,
  Refusal,
  type SharedBill,
  saveBill,
  token,
  uploadPhoto,
  validateToken,
} from "#areas/execution/sharedPage/services";
import { type SharedPage, sharedPageView } from "#areas/execution/sharedPage/view";
import { isOn } from "#core/nullable";
import { messageOf } from "#core/texts";
import { base64Of } from "#phone/photos/base64";
import { jqalert, jqtoast } from "#screen/outside";

const alert = (content: string): void => jqalert({ title: "提示", content, click_bg: false });

class ActivityInspect implements SharedPage {
  tip?: SharedPage["tip"];
  isBusy = false;
  private grant?: Grant;
  /** The bill as the server last had it, and what the visitor has changed since. */
  private stored?: SharedBill;
  private readonly changes: PhotoChange[] = [];
  private saving = Promise.resolve();
  private handingImageItem?: PhotoItem;

  private readonly input = document.querySelector<HTMLInputElement>("#uploadFile")!;
  private readonly place = locate().catch(() => {
    alert("定位失败:请检查是否允许使用定位，重新打开执行单！");
    return undefined;
  });

  constructor() {
    this.input.addEventListener("change", () => {
      const file = this.input.files?.[0];
      if (file && this.handingImageItem) void this.addPhoto(this.handingImageItem, file);
    });
  }

  get items(): readonly PhotoItem[] {
    return this.grant?.imageTemplate ?? [];
  }
  get bill(): SharedBill | undefined {
    return this.stored && withChanges(this.stored, this.changes);
  }
  get sharer(): string {
    return this.grant?.person?.name ?? "";
  }

  async load(): Promise<void> {
    this.tip = token ? undefined : { text: "身份验证失效" };
    this.render();
    try {
      this.grant ??= await validateToken();
      this.render();
      this.stored = await loadBill(this.grant);
    } catch (failure) {
      this.tip = {
        text: messageOf(failure),
        retry: failure instanceof Refusal ? undefined : () => void this.load(),
      };
    }
    this.render();
  }

  choosePhoto(item: PhotoItem): void {
    const limit = Number.parseInt(String(item.maxLength), 10);
    const count = pathsOf(this.bill!, item.key).length;
    if (count > 0 && count >= limit) return void alert(`${item.label ?? ""}图片数量不能超过${limit}`);
    this.handingImageItem = item;
    // Lets the same file be chosen again.
    this.input.value = "";
    this.input.click();
  }

  deletePhoto({ key }: PhotoItem, path: string): void {
    this.changes.push({ key, path, isDeleted: true });
    this.render();
  }

  /** One save at a time: each starts from what the one before has stored. */
  save(): Promise<void> {
    this.saving = this.saving.then(() => this.sendChanges());
    return this.saving;
  }

  private async sendChanges(): Promise<void> {
    try {
      const latest = await loadBill(this.grant!);
      const sent = this.changes.length;
      const bill = withChanges(latest, this.changes);
      await saveBill(bill);
      this.stored = bill;
      this.changes.splice(0, sent);
      this.render();
      jqtoast("保存成功", 2000);
    } catch (failure) {
      alert(failure instanceof Refusal ? failure.message : `保存失败:${messageOf(failure)}请点击保存重试`);
    }
  }

  private async addPhoto(item: PhotoItem, file: File): Promise<void> {
    this.isBusy = true;
    this.render();
    const path = await this.upload(item, file);
    if (path) this.changes.push({ key: item.key, path });
    this.isBusy = false;
    this.render();
    if (path) await this.save();
  }

  /** Resolves with the stored path, or with nothing after an alert that names the step that failed. */
  private async upload({ needWatermark }: PhotoItem, file: File): Promise<string | undefined> {
    let step = "压缩失败:";
    try {
      const photo = await (isOn(needWatermark)
        ? watermarkedPhoto(file, this.sharer, await this.place)
        : plainPhoto(file));
      step = "上传发生异常:";
      const base64 = await base64Of(photo);
      step = "上传图片失败:";
      return await uploadPhoto(base64);
    } catch (failure) {
      alert(step + messageOf(failure));
      return undefined;
    }
  }

  private render(): void {
    render(sharedPageView(this), document.getElementById("app")!);
  }
}

void new ActivityInspect().load();

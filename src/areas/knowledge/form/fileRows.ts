/** The form's rows for files: the title picture, the recording and the attachments. */
import { html, type TemplateResult } from "lit-html";
import { fromEnclosures, toEnclosure } from "#areas/knowledge/form/draft";
import type { KnowledgeAttachment, KnowledgeRecord } from "#areas/knowledge/record";
import { rowsOf } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import type { PickerForm, Row, Rows } from "#blocks/pickerForm/pickerForm";
import { chooseFile } from "#phone/photos/take";
import { isUploadingPhoto, uploadImage } from "#phone/photos/uploadImage";
import { uploadFile } from "#phone/upload";
import { toast } from "#screen/dialogs";
import { fileExtImg } from "#screen/helpers";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { listRow, rows } from "#screen/views";

const UPLOAD_FAILED = "文件上传失败";
/** Recordings are large, so they get longer than the usual timeout. */
const AUDIO_TIMEOUT = 300_000;

export class FileRows {
  /** The record keeps only the stored path. */
  private audioName = "录音文件";

  constructor(
    private readonly host: Host,
    private readonly form: PickerForm<KnowledgeRecord>,
  ) {}

  rows(row: Rows<KnowledgeRecord>): Row[] {
    return [this.pictureRow(row), this.audioRow(row), this.attachmentsRow(row)];
  }

  private pictureRow(row: Rows<KnowledgeRecord>): Row {
    const { record } = this.form;
    const picture = {
      get: () => (record.picUrl ? [record.picUrl] : []),
      set: (paths: string[]) => this.form.assign({ picUrl: paths.at(-1) ?? "" }),
    };
    const upload = async () => {
      if (record.picUrl) return void toast("标题图只能上传1张", "tips");
      if (isUploadingPhoto()) return undefined;
      return (await uploadImage("HTTP_UPLOAD_FILE", undefined, UPLOAD_FAILED))?.path;
    };
    return row.photos(picture, "标题图", { upload });
  }

  private audioRow(row: Rows<KnowledgeRecord>): Row {
    const { record } = this.form;
    const hasAudio = record.refVoiceFile;
    const audio = { fileName: this.audioName, type: "mp3" };
    return row.picker(
      { get: () => record.refVoiceFile, set: (path: string) => this.setAudio(path) },
      "音频",
      {
        pick: () => this.uploadAudio(),
        value: (path) => path,
        text: "",
        placeholder: hasAudio ? "更换" : "添加",
        below: hasAudio && rows(fileRow(audio, () => this.setAudio(""))),
      },
    );
  }

  private async uploadAudio(): Promise<string | undefined> {
    const file = await chooseFile({ accept: "audio/*" });
    if (!file) return undefined;
    let path: string | undefined;
    await this.host.write(async () => {
      path = (await uploadFile("HTTP_UPLOAD_FILE", file, UPLOAD_FAILED, { timeout: AUDIO_TIMEOUT }))?.path;
    });
    if (path) this.audioName = file.name;
    return path;
  }

  /** An edited record also lists its earlier recording in `voices`. */
  private setAudio(refVoiceFile: string): void {
    this.form.assign({ refVoiceFile, ...(this.form.record.voices && { voices: [] }) });
  }

  private attachmentsRow(row: Rows<KnowledgeRecord>): Row {
    const attached = rowsOf(this.form.record.attachments);
    const remove = (file: KnowledgeAttachment) =>
      this.form.assign({ attachments: attached.filter((other) => other !== file) });
    return row.picker("attachments", "附件", {
      pick: () => pick("corpPages/uploadEnclosure", { files: attached.map(toEnclosure) }),
      value: ({ files }) => fromEnclosures(files, attached),
      text: "",
      placeholder: "添加",
      below: rows(attached.map((file) => fileRow(file, () => remove(file)))),
    });
  }
}

const fileRow = ({ fileName, type, fileSize }: KnowledgeAttachment, remove: () => void): TemplateResult =>
  listRow({
    className: "attach-item",
    media: html`<img class="attach-kind" src=${fileExtImg(type)} alt="" />`,
    title: fileName,
    lines: [fileSize],
    aside: html`<button type="button" class="attach-remove" aria-label="删除${fileName}" @click=${remove}>${icon("delete")}</button>`,
  });

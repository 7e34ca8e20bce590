/** The rows of a document's form. A new store empties the catalogue, and a catalogue brings its own labels. */
import {
  findById,
  findSubCatalog,
  getCatalogs,
  getStores,
  type KnowledgeCatalogNode,
} from "#areas/knowledge/catalog";
import { labelIds, NEW_KNOWLEDGE } from "#areas/knowledge/form/draft";
import { FileRows } from "#areas/knowledge/form/fileRows";
import { pickLabels } from "#areas/knowledge/form/labelPanel";
import { type KnowledgeLabel, type KnowledgeRecord, voicePath } from "#areas/knowledge/record";
import { rowsOf } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import type { Maybe } from "#core/nullable";
import { choiceText } from "#core/texts";
import type { Host } from "#screen/page";

const REQUIRED = ["storageId", "catalogId", "name", "lableIds"];

export class KnowledgeForm {
  readonly form: PickerForm<KnowledgeRecord>;
  private readonly files: FileRows;

  // These are only shown. They aren't part of the record, which is sent as it is.
  private storeName: Maybe<string>;
  private catalogName: Maybe<string>;
  private labels: KnowledgeLabel[] = [];
  /** The tree picker's last answer, which it shows as chosen. */
  private catalogChoice?: string;

  constructor(host: Host, edited?: KnowledgeRecord) {
    this.form = new PickerForm<KnowledgeRecord>(host, {
      // The detail service answers the recording in `voices` only.
      record: edited && { ...edited, refVoiceFile: edited.refVoiceFile || voicePath(edited) },
      defaults: edited ? {} : NEW_KNOWLEDGE,
      sections: (row) => [
        [
          this.storeRow(row),
          this.catalogRow(row),
          row.text("name", "标题", { required: "标题不能为空" }),
          this.labelRow(row),
        ],
        [row.textarea("content", "内容", { asksPermission: false })],
        this.files.rows(row),
      ],
      checks: (_, problemOf) => [
        REQUIRED.map((field) => problemOf(field))
          .filter(Boolean)
          .join("<br>"),
      ],
    });
    this.files = new FileRows(host, this.form);
    if (!edited) return;
    this.setLabels(rowsOf(edited.lables));
    this.storeName = edited.storageName;
    this.catalogName = edited.catalogName;
    if (edited.storageId && !this.storeName) void this.lookUpStore(edited);
    if (edited.storageId && !this.catalogName) void this.lookUpCatalog(edited);
  }

  private async lookUpStore({ storageId }: KnowledgeRecord): Promise<void> {
    const store = findById(await getStores(), storageId);
    // The user may have chosen another meanwhile.
    if (this.form.record.storageId === storageId) this.storeName ||= store?.name;
    this.form.render();
  }

  private async lookUpCatalog({ storageId, catalogId }: KnowledgeRecord): Promise<void> {
    const catalog = findSubCatalog(await getCatalogs(storageId), catalogId);
    if (this.form.record.catalogId === catalogId) this.catalogName ||= catalog?.name;
    this.form.render();
  }

  private storeRow(row: Rows<KnowledgeRecord>): Row {
    return row.picker("storageId", "知识库", {
      required: "知识库不能为空",
      text: choiceText(this.form.record.storageId, this.storeName),
      pick: () => pick("corpPages/newAgentOptions", { type: "knowstore", pageable: false }),
      onPick: ({ text }) => {
        this.storeName = text;
      },
      onChange: () => {
        this.form.record.catalogId = "";
        this.catalogName = undefined;
        this.catalogChoice = undefined;
        this.setLabels([]);
      },
    });
  }

  private catalogRow(row: Rows<KnowledgeRecord>): Row {
    const { storageId, catalogId } = this.form.record;
    return row.picker("catalogId", "知识目录", {
      required: "知识目录不能为空",
      blocked: !storageId && "请先录入知识库",
      text: choiceText(catalogId, this.catalogName),
      pick: () =>
        pick("corpPages/tree", {
          type: "knowDir",
          selected: this.catalogChoice,
          searchParams: { storageId },
        }),
      onPick: ({ id, name, data, dataAll }) => {
        this.catalogName = name;
        this.catalogChoice = data;
        this.setLabels(rowsOf(findSubCatalog(dataAll as KnowledgeCatalogNode[], id)?.lables));
      },
    });
  }

  private labelRow(row: Rows<KnowledgeRecord>): Row {
    return row.picker("lableIds", "标签", {
      required: "至少选择1个标签",
      text: this.labels.map(({ lableName }) => lableName).join(","),
      pick: () => pickLabels(this.labels),
      value: labelIds,
      onPick: (labels) => this.setLabels(labels),
    });
  }

  private setLabels(labels: KnowledgeLabel[]): void {
    this.labels = labels;
    this.form.record.lableIds = labelIds(labels);
  }
}

/** Writes a display agreement for a terminal, or edits one. */
import { html, type TemplateResult } from "lit-html";
import {
  createDisplayAgreement,
  type DisplayAgreement,
  type DisplayAgreementFields,
  displayBody,
  displayProblems,
  getDisplayAgreement,
  PAY_OPTIONS,
  updateDisplayAgreement,
} from "#areas/agreements/displayAgreement";
import { isTerminalModule } from "#areas/terminals/modules";
import type { Terminal } from "#areas/terminals/terminal";
import { dayFromNow } from "#blocks/filter/dates";
import { rowsOf } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { addRowButton, removeRowButton } from "#blocks/pickerForm/rowButtons";
import { Saving } from "#core/saving";
import { nameOrCode } from "#core/texts";
import { currentOrganization, userMarketArea } from "#core/user";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { standdatefmt } from "#screen/helpers";
import { type BackRule, Page } from "#screen/page";
import { goBack, refreshPage, reloadPage, removePage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface Opening {
  /** The agreement's own page opens an edit; the form of a general agreement opens a new one for `posDTO`. */
  formPageUrl?: string;
  posDTO?: Terminal;
  storeEditDTO?: DisplayAgreement;
  selfPid?: string;
}

const LIST = "pages/posdisplayadjustlist";
const DETAIL = "pages/posdisplayadjustdetail";

function newAgreement({ id, code, name, parentId, parentCode, parentName }: Terminal): DisplayAgreement {
  const area = userMarketArea();
  const unit = currentOrganization();
  return {
    ...{ terminalid: id, terminalcode: code, terminalname: name, parentId, parentCode, parentName },
    ...{ customerId: null, customerCode: null, customerName: null },
    terminalMarketId: area.id ?? null,
    terminalMarketCode: area.code ?? null,
    terminalMarketName: area.name ?? null,
    organizationId: unit.organizationId ?? null,
    organizationCode: unit.organizationCode ?? null,
    organizationName: unit.organizationName ?? null,
  };
}

function fieldsOf(agreement: DisplayAgreement): DisplayAgreementFields {
  const items = rowsOf(agreement.storeAgreeItems).map((row) => ({ ...row }));
  return {
    ...agreement,
    firstDay: standdatefmt(agreement.protocolBegindate),
    lastDay: standdatefmt(agreement.protocolEnddate),
    items: items.length ? items : [{}],
  };
}

export default class POSTerminalDisplayAdjustPage extends Page<Opening> {
  static override pageName = "POSTerminalDisplayAdjust";

  private readonly edited = samePage(this.query.formPageUrl, DETAIL) ? this.query.storeEditDTO : undefined;

  private readonly saving = new Saving<DisplayAgreement>({ read: getDisplayAgreement, replacesRows: true });

  private readonly form: PickerForm<DisplayAgreementFields> = new PickerForm<DisplayAgreementFields>(this, {
    record: fieldsOf(this.edited ?? newAgreement(this.query.posDTO ?? {})),
    sections: (row, agreement) => [
      [
        row.readOnly("终端名称", agreement.terminalname),
        row.readOnly("终端编码", agreement.terminalcode),
        row.readOnly("上级机构", agreement.parentName),
        row.picker("customerId", "经销商", {
          name: "customerName",
          pick: () => pick("corpPages/newAgentOptions", { type: "customerId" }),
          onPick: ({ code }) => Object.assign(agreement, { customerCode: code }),
        }),
        row.date("firstDay", "协议开始日期", { required: true }),
        row.date("lastDay", "协议结束日期", {
          required: true,
          onChange: () => agreement.lastDay < dayFromNow() && this.form.assign({ lastDay: dayFromNow() }),
        }),
        row.options("isPayfee", "是否付费陈列", PAY_OPTIONS, { required: true }),
      ],
      ...agreement.items.map((_, index) => this.itemSection(row, index)),
      [
        row.custom(
          "",
          addRowButton("添加陈列品项", () => this.form.assign({ items: [...agreement.items, {}] })),
        ),
      ],
    ],
  });

  private itemSection(row: Rows<DisplayAgreementFields>, index: number): Section {
    const { items } = this.form.record;
    const title = `陈列 ${index + 1}`;
    return {
      title,
      after: removeRowButton(`删除${title}`, () =>
        this.form.assign({ items: items.filter((_, at) => at !== index) }),
      ),
      rows: [
        row.picker(`items.${index}.itemid`, "协议品项", {
          required: true,
          name: `items.${index}.itemname`,
          pick: () => this.pickItem(),
          onPick: ({ code }) => Object.assign(items[index]!, { itemcode: code }),
        }),
        row.number(`items.${index}.displayNum`, "陈列面", { required: true, decimals: 0 }),
      ],
    };
  }

  private async pickItem() {
    const item = await pick("corpPages/newAgentGoodOptions", { type: "productCategoryId", mulit: false });
    if (!item) return undefined;
    const { id, text, code } = item;
    const isTaken = this.form.record.items.some(
      ({ itemid, itemname }) => itemid === id || (text && itemname === text),
    );
    if (!isTaken) return item;
    void toast(`已存在${nameOrCode(text, code)}`, "tips");
    return undefined;
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.edited ? "编辑陈列协议" : "新增陈列协议" })}
      ${content(this.form.view())}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }])}`;
  }

  private async save(): Promise<void> {
    const problems = displayProblems(this.form.record);
    if (problems.length) return void toast(problems.join("\n"), "error");
    await this.form.save((fields) => (this.edited ? this.update(fields) : this.create(fields)));
  }

  private async create(fields: DisplayAgreementFields): Promise<void> {
    await createDisplayAgreement(displayBody(fields));
    void toast("协议提交成功", "success");
    removePage("pages/posadjustgrade");
    await reloadPage(LIST, {});
  }

  private async update(fields: DisplayAgreementFields): Promise<void> {
    const saved = await this.saving.send(displayBody(fields), updateDisplayAgreement);
    void toast("协议修改成功", "success");
    refreshPage(LIST);
    refreshPage("pages/clienteleSearch");
    await goBack({ url: DETAIL, force: true, query: { storeAdjustId: saved?.id ?? fields.id } });
  }

  override backRule(): BackRule {
    const { selfPid } = this.query;
    if (!isTerminalModule(selfPid)) return {};
    const toTerminals = () => {
      removePage("pages/posadjustgrade");
      return goBack({ url: "pages/posterminal", force: true, query: { selfPid } });
    };
    return { button: { action: toTerminals } };
  }
}

/** Creates a product of the ordering side, or changes the one it is given. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  albumOf,
  albumPictures,
  type Commodity,
  getPricePrecision,
  getTemplateParameters,
  saveCommodity,
} from "#areas/ordering/catalogue/commodity";
import { cutToUnit } from "#areas/ordering/quantity";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import type { Maybe } from "#core/nullable";
import { parseJSON } from "#core/storage";
import { getSuffix } from "#core/texts";
import type { UnitRecord } from "#core/units";
import { chooseFile } from "#phone/photos/take";
import { type StoredPaper, uploadPaper } from "#phone/uploadPaper";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

const REQUIRED = {
  cCode: "商品编码不能为空",
  cName: "商品名称不能为空",
  iProductClassId: "商品分类不能为空",
  iUnitId: "主计量单位不能为空",
};

type Classes = NonNullable<Commodity["lsSecondaryClasses"]>;

/** The text of a picker's row: empty without an id, as nothing would be saved, and never empty with one. */
const chosen = (id: unknown, name: Maybe<string>): string => (id ? name || "已选择" : "");

const pickOption = (type: string) => () => pick("corpPages/newAgentOptions", { type });

const pickClasses = (key: string, chosen: Classes, singleSelection: boolean) =>
  pick("corpPages/tree", {
    key,
    type: "productClass",
    finalSelection: true,
    singleSelection,
    showNone: !singleSelection,
    selected: JSON.stringify(Object.fromEntries(chosen.map((one) => [one.id, one]))),
  });

export default class AddCommodityController extends Page<{ commodity?: Commodity }> {
  private readonly pricePrecision = loadedRecord(this, { load: getPricePrecision });

  private readonly form: PickerForm<Commodity> = new PickerForm<Commodity>(this, {
    record: this.query.commodity,
    defaults: {
      cDescription: this.query.commodity?.oProductSub?.cDescription,
      iUnitId: this.query.commodity?.oUnit?.id,
    },
    sections: (row, product) => [
      [
        row.text("cCode", "商品编码", { required: REQUIRED.cCode }),
        row.text("cName", "商品名称", { required: REQUIRED.cName }),
        ...this.classRows(row, product),
      ],
      this.unitRows(row, product),
      this.parameterRows(row, product),
      this.documentRows(row, product),
    ],
  });

  private classRows(row: Rows<Commodity>, product: Commodity): Row[] {
    const { iProductClassId: id, oProductClass } = product;
    const secondary = rowsOf(product.lsSecondaryClasses);
    return [
      row.picker("iProductClassId", "商品分类", {
        required: REQUIRED.iProductClassId,
        text: chosen(id, oProductClass?.cName),
        name: "oProductClass.cName",
        pick: () => pickClasses("iProductClassId", id ? [{ id, name: oProductClass?.cName }] : [], true),
      }),
      row.picker("lsSecondaryClasses", "辅助分类", {
        text: chosen(secondary.length, secondary.map(({ name }) => name).join()),
        pick: () => pickClasses("lsSecondaryClasses", secondary, false),
        // The choice "无" is an entry without an id.
        value: ({ data }) =>
          Object.values(parseJSON<Record<string, Classes[number]>>(data) ?? {}).filter((one) => one.id),
      }),
    ];
  }

  private unitRows(row: Rows<Commodity>, product: Commodity): Row[] {
    const number = (
      field: "iMinOrderQuantity" | "fSalePrice" | "fMarkPrice",
      label: string,
      unit: Maybe<UnitRecord>,
    ) => {
      const set = (text: string) => {
        product[field] = text;
      };
      const cut = (text: string) => cutToUnit(text, unit ?? {});
      return row.number({ get: () => product[field], set }, label, { cut });
    };
    return [
      row.picker("iUnitId", "主计量单位", {
        required: REQUIRED.iUnitId,
        text: chosen(product.iUnitId, product.oUnit?.cName),
        pick: pickOption("productUnit"),
        onPick: ({ text, ext }) => {
          product.oUnit = { cName: text, ...parseJSON<UnitRecord>(String(ext || "{}")) };
          if (ext) product.iMinOrderQuantity = null;
        },
      }),
      row.picker("iAuxUnitId", "辅计量单位", {
        text: chosen(product.iAuxUnitId, product.oAuxUnit?.cName),
        name: "oAuxUnit.cName",
        pick: pickOption("productAuxUnit"),
      }),
      number("iMinOrderQuantity", "起订量", product.oUnit as Maybe<UnitRecord>),
      number("fSalePrice", "订货价", this.pricePrecision.value),
      number("fMarkPrice", "市场价", this.pricePrecision.value),
    ];
  }

  private parameterRows(row: Rows<Commodity>, product: Commodity): Row[] {
    const parameters = rowsOf(product.lsProductParameters).map((parameter, index) => {
      const set = (text: string) => {
        parameter.cParamValue = text;
      };
      const label = parameter.oParameter?.cName ?? `参数${index + 1}`;
      return { ...row.text({ get: () => parameter.cParamValue, set }, label), key: `parameter${index}` };
    });
    const text = chosen(product.iPSPTemplateId, product.oPSPTemplate?.cName);
    return [
      row.picker("iPSPTemplateId", "参数模板", { text, pick: () => this.chooseTemplate() }),
      ...parameters,
    ];
  }

  /** Takes the template together with its parameters, or not at all. */
  private async chooseTemplate(): Promise<undefined> {
    const { id, text } = (await pickOption("productTemplate")()) ?? {};
    if (!id || id === String(this.form.record.iPSPTemplateId)) return;
    await this.write(async () => {
      const lsProductParameters = await getTemplateParameters(id);
      this.form.assign({ iPSPTemplateId: id, oPSPTemplate: { cName: text }, lsProductParameters });
    });
  }

  private documentRows(row: Rows<Commodity>, product: Commodity): Row[] {
    const { cDescription, lsAlbums, lsAttachments } = product;
    return [
      row.picker("cDescription", "商品描述", {
        text: cDescription ? "已填写" : "",
        placeholder: "请填写",
        pick: () => pick("corpPages/addDescribe", { content: escape(cDescription ?? "") }),
        value: (answer) => unescape(answer.content) || cDescription,
      }),
      row.picker("lsAlbums", `商品图册(${lsAlbums?.length ?? 0})`, {
        text: "",
        placeholder: "上传图片",
        pick: () =>
          pick("corpPages/uploadPic", { files: albumPictures(lsAlbums), customerType: "productAlbum" }),
        value: ({ files }) => albumOf(files, lsAlbums),
      }),
      row.picker("lsAttachments", `附件(${lsAttachments?.length ?? 0})`, {
        text: "",
        placeholder: "上传附件",
        pick: () => this.chooseAttachments(),
        value: ({ files }) => files,
      }),
    ];
  }

  /** The first file is uploaded at once; the list of attachments opens with it. */
  private async chooseAttachments() {
    const { record } = this.form;
    const file = record.lsAttachments?.length ? undefined : await chooseFile();
    if (file)
      await this.write(async () => {
        const paper = await uploadPaper("mf/uploadAttachments", file);
        const typed = paper && { ...paper, type: getSuffix(paper.cFileName).toLowerCase() };
        if (typed) record.lsAttachments = [typed];
      });
    const files = rowsOf(record.lsAttachments) as StoredPaper[];
    return files.length ? pick("corpPages/uploadEnclosure", { files }) : undefined;
  }

  private async save(iStatus: 0 | 1): Promise<void> {
    const missing = Object.entries(REQUIRED).find(([field]) => !this.form.record[field as keyof Commodity]);
    if (missing) return void toast(missing[1], "error");
    await this.form.save(async (commodity) => {
      await saveCommodity(commodity, iStatus);
      void toast("保存成功", "success");
      await goBack();
    });
  }

  view(): TemplateResult {
    const buttons = bottomBar([
      { text: "保存", kind: "plain", onClick: () => this.save(0) },
      { text: "保存并上架", onClick: () => this.save(1) },
    ]);
    return html`
      ${navbar({ title: this.form.isNew ? "新增商品" : "编辑商品" })}
      ${content(this.pricePrecision.view(() => this.form.view()))}
      ${this.pricePrecision.value ? buttons : nothing}`;
  }
}

/** A hand-laid form with every kind of row. */
import { html } from "lit-html";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { post } from "#core/service";
import { Page } from "#screen/page";
import { pickOne } from "#screen/pickers";
import { bottomBar, content, navbar } from "#screen/views";

interface Claim {
  name?: string;
  contact?: { phone?: string };
  goodsId?: string;
  goodsName?: string;
  batchId?: string;
  price?: number;
  amount?: string | number;
  kind?: number;
  grade?: string;
  brands?: string[];
  isUrgent?: number;
  due?: string;
  time?: string;
  tags?: string;
  remark?: string;
  photos?: string[];
}

const options = (...texts: string[]) => texts.map((text) => ({ value: text, text }));
const pickNamed = (...names: string[]) =>
  pickOne(names.map((text) => ({ value: { id: `id${text}`, text }, text })));

export default class SamplePickerFormPage extends Page<{ claim?: Claim }> {
  private readonly form: PickerForm<Claim> = new PickerForm<Claim>(this, {
    record: this.query.claim,
    defaults: { kind: 1 },
    sections: (row, claim) => [
      [
        row.text("name", "名称", {
          required: true,
          button: { icon: "search", label: "查询", onClick: () => this.form.assign({ name: "查到的名称" }) },
        }),
        row.text("contact.phone", "电话", {
          required: "请填写电话",
          keyboard: "tel",
          error: claim.contact?.phone?.length !== 11 && "电话有误",
        }),
        row.options("kind", "类型", [
          { value: 1, text: "补货" },
          { value: 0, text: "退货" },
        ]),
        row.options("grade", "等级", options("甲", "乙", "丙", "丁")),
        row.switch("isUrgent", "加急"),
        claim.isUrgent === 1 && row.date("due", "期限", { required: true }),
      ],
      {
        title: "商品",
        rows: [
          row.picker("goodsId", "商品", {
            name: "goodsName",
            pick: () => pickNamed("白酒", "红酒"),
            clears: ["batchId"],
            onChange: () =>
              this.form.lookup(["price"], () =>
                post<{ price: number }>("sample/price", { id: claim.goodsId }),
              ),
          }),
          row.picker("batchId", "批次", {
            pick: () => pickNamed("一批"),
            blocked: !claim.goodsId && "请先选择商品",
          }),
          row.readOnly("单价", claim.price),
          row.number("amount", "数量", { required: true, decimals: 1, unit: "箱" }),
          row.chips("brands", "品牌", options("金樽", "银樽", "老窖")),
        ],
      },
      [
        row.date("time", "时间", { wheels: { mode: "datetime" } }),
        row.chips(
          {
            get: () => claim.tags?.split(","),
            set: (tags: string[]) => {
              claim.tags = tags.join(",");
            },
          },
          "标签",
          options("新品", "促销"),
        ),
        row.textarea("remark", "备注", { maxLength: 10 }),
        row.photos("photos", "照片", { maximum: 1 }),
        row.custom("说明", html`<i>当日有效</i>`),
      ],
    ],
    checks: (claim, rows) => [rows("amount"), Number(claim.amount) > 100 && "数量过大"],
  });

  view() {
    const save = () => this.form.save((claim) => post("sample/save", claim));
    return html`${navbar({ title: "表单" })}${content(this.form.view())}${bottomBar([{ text: "保存", onClick: save }])}
      <output hidden>${JSON.stringify(this.query.claim)}</output>`;
  }
}

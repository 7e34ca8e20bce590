/** A filter of terminals by fixed types and states. It answers with the search form and reloads the terminal list. */
import { html, type TemplateResult } from "lit-html";
import { dayFromNow } from "#blocks/filter/dates";
import { PickerPage } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { BackRule } from "#screen/page";
import { refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface Choices {
  types: number[];
  states: number[];
  startDate: string;
  endDate: string;
}

/** The chosen values in the order of the taps, joined by ",". */
interface PosSearchForm {
  seniorTerminalTypeId: string;
  isEnable: string;
  startDate: string;
  endDate: string;
}

const numbered = (...texts: string[]) => texts.map((text, value) => ({ text, value }));

export default class PostFilterPage extends PickerPage<object, PosSearchForm> {
  private readonly form = new PickerForm<Choices>(this, {
    record: { types: [], states: [], startDate: dayFromNow(), endDate: dayFromNow() },
    sections: (row) => [
      [
        row.chips("types", "终端类型", numbered("烟酒", "餐饮", "商超")),
        row.chips("states", "启用状态", numbered("停用", "启用")),
      ],
      [row.date("startDate", "开始日期"), row.date("endDate", "结束日期")],
    ],
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "筛选" })}
      ${content(this.form.view())}
      ${bottomBar([
        { text: "清空", kind: "plain", onClick: () => this.form.assign({ types: [], states: [] }) },
        { text: "确定", onClick: () => this.confirm() },
      ])}`;
  }

  private confirm(): void {
    const { types, states, ...days } = this.form.record;
    this.handBack({ seniorTerminalTypeId: types.join(","), isEnable: states.join(","), ...days });
    refreshPage("pages/posterminal");
  }

  override backRule(): BackRule {
    return { ask: false };
  }
}

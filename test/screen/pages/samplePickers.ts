/** Two fields whose values are chosen, to try the choosers by themselves. */

import { html } from "lit-html";
import { Page } from "#screen/page";
import { pickDate, pickOne } from "#screen/pickers";
import { content, formRow, navbar } from "#screen/views";

export default class SamplePickersPage extends Page {
  private day = "";
  private state = "";

  private async chooseDay() {
    // A chooser that gives null or undefined leaves the old day in place. An empty string would
    // replace it, as `??` lets it pass.
    this.day = (await pickDate({ title: "拜访日期", value: this.day })) ?? this.day;
    // Setting the field alone changes nothing on the screen; the row shows the new day after this
    // render.
    this.render();
  }

  private async chooseState() {
    // Value and text are the same, so the chosen value can be shown in the row without looking up
    // its text.
    const states = ["未开始", "进行中", "已完成"].map((text) => ({ value: text, text }));
    this.state = (await pickOne(states, { title: "状态", value: this.state })) ?? this.state;
    this.render();
  }

  view() {
    return html`${navbar({ title: "选择" })}${content([
      formRow({ label: "日期", field: this.day, onClick: () => this.chooseDay() }),
      formRow({ label: "状态", field: this.state, onClick: () => this.chooseState() }),
    ])}`;
  }
}

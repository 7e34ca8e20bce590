/** Number fields with the settings of the query, each with what it has stored and how often that changed. */
import { html } from "lit-html";
import { type NumberField, numberField } from "#screen/numberField";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export interface Sample {
  stored?: unknown;
  settings?: Pick<NumberField, "decimals" | "digits" | "isPlain" | "hidesZero">;
  /** A text that the field doesn't take. */
  refused?: string;
}

export default class SampleNumbersPage extends Page<{ samples: Sample[] }> {
  private readonly fields = this.query.samples.map((sample) => ({ ...sample, changes: 0 }));

  private field(sample: (typeof this.fields)[number]) {
    const { stored, settings, refused, changes } = sample;
    const onInput = (text: string) => {
      if (text !== refused) sample.stored = text;
      sample.changes++;
      this.render();
    };
    const add = () => {
      sample.stored = Number(sample.stored) + 1;
      this.render();
    };
    return html`<li>
      <input aria-label="数量" ${numberField({ ...settings, value: stored, onInput })} />
      <button type="button" @mousedown=${(event: Event) => event.preventDefault()} @click=${add}>加一</button>
      <output>${JSON.stringify(stored)}</output><samp>${changes}</samp>
    </li>`;
  }

  view() {
    return html`${navbar({ title: "数字" })}${content(html`<ul>${this.fields.map((one) => this.field(one))}</ul>`)}`;
  }
}

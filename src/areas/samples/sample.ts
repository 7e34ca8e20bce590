/** Pages that show what a module will look like. They call no service, so nothing can be saved or ordered. */
import { html, nothing, type TemplateResult } from "lit-html";
import { format } from "#core/dates";
import { Page } from "#screen/page";
import {
  bottomBar,
  content,
  facts,
  listRow,
  navbar,
  type Part,
  type RowOptions,
  rows,
  section,
} from "#screen/views";

export const ORGANIZATION = "济南办事处";

/** The month so many months ago. */
export function monthBefore(months: number): string {
  const now = new Date();
  return format(new Date(now.getFullYear(), now.getMonth() - months), "yyyy年M月");
}

export const factSection = (title: string, values: Record<string, Part>): TemplateResult =>
  section(title, facts(values));

export const sampleRows = (records: RowOptions[]): TemplateResult => section("", rows(records.map(listRow)));

export abstract class SamplePage<Q extends object = Record<string, unknown>> extends Page<Q> {
  protected abstract readonly title: string;
  /** The bottom bar's button. */
  protected readonly action?: { text: string; onClick: () => void };
  protected abstract body(): Part;

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.title })}
      <p class="page-notice" role="note">示例页面，不会下单或保存。</p>
      ${content(this.body())}
      ${this.action ? bottomBar([this.action]) : nothing}`;
  }
}

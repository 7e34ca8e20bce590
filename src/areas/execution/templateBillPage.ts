/** A page that loads one record and shows it in the server's template: sign-ups, execution bills and patrol bills. */
import { html, type TemplateResult } from "lit-html";
import { withoutRepeatedRows } from "#areas/execution/bill";
import type { FormKind } from "#areas/execution/billKinds";
import { type FormSettings, TemplateForm } from "#blocks/form/templateForm";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { type ActionButton, type BarButton, bottomBar, content, navbar } from "#screen/views";

export type TemplateSettings = Omit<FormSettings, keyof FormKind>;

/** A record with the form that shows it. */
export interface OpenBill<R> {
  record: R;
  form: TemplateForm;
}

export abstract class TemplateBillPage<Query extends object, R extends object> extends Page<Query> {
  protected abstract readonly kind: FormKind;
  protected abstract readonly title: string;

  /** Created after the record has loaded, because the template may depend on it. */
  protected form?: TemplateForm;
  protected readonly loaded = loadedRecord<R>(this, {
    load: () => this.load(),
    onLoad: (record) => void this.show(record),
    lines: 8,
  });

  /** Resolves with nothing if there is no record to show. */
  protected abstract load(): Promise<Maybe<R>>;
  protected abstract template(record: R): TemplateSettings;

  /* The controls appear together with the form. */
  protected bottomButtons?(bill: OpenBill<R>): ActionButton[];
  protected topButtons?(bill: OpenBill<R>): BarButton[];
  /** The entries of the "more" menu by their text. */
  protected menu?(bill: OpenBill<R>): Record<string, () => unknown>;

  protected async show(stored: R): Promise<void> {
    const { busiObject, tables } = this.kind;
    const record = withoutRepeatedRows(stored, this.kind);
    this.loaded.value = record;
    this.form ??= new TemplateForm(this, { busiObject, tables, ...this.template(record) });
    await this.form.show(record);
  }

  view(): TemplateResult {
    const { form } = this;
    const record = this.loaded.value;
    const bill = record && form?.state === "ready" ? { record, form } : undefined;
    return html`
      ${navbar({ title: this.title, right: bill && [...(this.topButtons?.(bill) ?? []), this.menuButton(bill)] })}
      ${content(this.loaded.view(() => form?.view()))}
      ${bottomBar((bill && this.bottomButtons?.(bill)) ?? [])}`;
  }

  private menuButton(bill: OpenBill<R>): BarButton {
    const actions = this.menu?.(bill) ?? {};
    const entries = Object.keys(actions).map((text) => [text, text] as const);
    const onClick = async () => actions[(await askMenu(entries)) ?? ""]?.();
    return { icon: "more", label: "更多操作", hidden: entries.length === 0, onClick };
  }

  /** A write with a text of its own for a time-out. */
  protected send(action: () => Promise<unknown>): Promise<void> {
    return this.write(() =>
      action().catch((failure: unknown) => {
        if (!(failure instanceof ServiceError) || failure.kind !== "timeout") throw failure;
        void toast("当前网络不给力，请检查网络，稍后重试");
      }),
    );
  }
}

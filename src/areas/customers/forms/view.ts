/** The page around a customer form. */
import { html, type TemplateResult } from "lit-html";
import type { CustomerDraft } from "#areas/customers/forms/draft";
import type { LoadedRecord } from "#blocks/loadedRecord";
import type { PickerForm } from "#blocks/pickerForm/pickerForm";
import { leavePage } from "#screen/leave";
import { type ActionButton, bottomBar, content, navbar } from "#screen/views";

interface FormPage {
  title: string;
  /** Lookup tables without which the form can't be shown. */
  needs?: Pick<LoadedRecord<object>, "value" | "view">;
  form: PickerForm<CustomerDraft>;
  save: ActionButton;
}

export const formPageView = ({ title, needs, form, save }: FormPage): TemplateResult => html`
  ${navbar({ title, left: { text: "取消", onClick: () => leavePage("button") } })}
  ${content(needs ? needs.view(() => form.view()) : form.view())}
  ${(!needs || needs.value) && bottomBar([save])}`;

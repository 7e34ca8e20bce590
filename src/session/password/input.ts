/** An input of the password forms. Its value lives in the form's record and survives re-renders. */
import { html, nothing } from "lit-html";

export interface InputOptions<K extends string> {
  name: K;
  /** Receives the typed value under the field's name. */
  into: Record<K, string>;
  placeholder: string;
  type?: "text" | "tel" | "password";
  /** What the phone may fill in by itself, such as the code of a text message. */
  autocomplete?: string;
  /** Which keyboard the phone offers, where the type does not say it. */
  keyboard?: "numeric" | "email";
  id?: string;
  /** Shows what stands in the field and takes nothing else. */
  readonly?: boolean;
  typed?(): void;
}

export const input = <K extends string>(options: InputOptions<K>) => {
  const { name, into, placeholder, type = "text", autocomplete, keyboard, typed } = options;
  const take = (event: Event) => {
    into[name] = (event.target as HTMLInputElement).value;
    typed?.();
  };
  return html`<input name=${name} id=${options.id ?? nothing} type=${type} inputmode=${keyboard ?? nothing}
    placeholder=${placeholder} autocomplete=${autocomplete ?? nothing} autocapitalize="none"
    ?readonly=${options.readonly} .value=${into[name]} @input=${take} />`;
};

export const newPasswordInput = <K extends string>(name: K, into: Record<K, string>, placeholder: string) =>
  input({ name, into, placeholder, type: "password", autocomplete: "new-password" });

/**
 * The one field for typed numbers, in forms and carts alike:
 *
 *     <input inputmode="decimal" ${numberField({ value: line.num, onInput: (text) => Object.assign(line, { num: text }) })} />
 *
 * The text on screen is kept apart from the stored number, so that "", "0." and "012" are left alone while someone
 * types: only a change from elsewhere replaces them. On leaving, the field shows what is stored. A text that is no
 * number is stored as typed; the form must then refuse to save it, see `isNoNumber`.
 */
import { noChange } from "lit-html";
import { Directive, directive, type ElementPart } from "lit-html/directive.js";
import { isDecimal } from "#core/numbers";
import { asText } from "#core/texts";

export interface NumberField {
  value: unknown;
  /** Gets what each change makes of the number, such as "12" for "012.". False if it isn't taken, and `value` stays. */
  onInput(text: string): unknown;
  /** The user has changed the text and left the field. Gets the text as it was typed. */
  onCommit?(typed: string): void;
  /** Most digits after the point; with 0 the point is refused. No limit by default. */
  decimals?: number;
  /** Most digits before the point. */
  digits?: number;
  /** Refuses all but digits and a point, the minus too. */
  isPlain?: boolean;
  /** Changes the text on screen during typing, such as to a unit's precision. */
  cut?(text: string): string;
  /** What a text is stored as; without superfluous zeros and points by default. */
  read?(text: string): string;
  /** A field that holds 0 is empty while it has the focus, until something is typed. */
  hidesZero?: boolean;
}

/** True for a typed text that can't be saved as a number, such as "." or "12-". */
export const isNoNumber = (value: unknown): boolean =>
  asText(value).trim() !== "" && !isDecimal(asText(value));

/** "012." → "12", ".5" → "0.5", "12.0" → "12"; a text that is no number stays. */
export function tidyNumber(text: string): string {
  if (!isDecimal(text)) return text;
  const [, sign, whole, fraction] = /^([+-]?)0*(\d*)\.?(\d*)$/.exec(text.trim())!;
  return withoutPadding(`${sign === "-" ? sign : ""}${whole || "0"}${fraction && `.${fraction}`}`);
}

/**
 * Services fill their numbers up with zeros: "0.00", "85000.00000000". Digits typed behind them would become decimals.
 * Two decimals stay, as in "0.50".
 */
const withoutPadding = (text: string): string =>
  isDecimal(text) ? text.replace(/\.0+$/, "").replace(/(\.\d*?)0{3,}$/, "$1") : text;

/** A Chinese keyboard's point and full-width digits. */
const inAscii = (text: string): string => text.replaceAll("。", ".").normalize("NFKC");

const isSame = (one: string, other: string): boolean =>
  one === other || (isDecimal(one) && isDecimal(other) && Number(one) === Number(other));

function isRefused(
  text: string,
  { decimals, digits, isPlain = false, read = tidyNumber }: NumberField,
): boolean {
  const [, sign, before = "", after] = /^(-?)(\d*)(?:\.(\d*))?$/.exec(text) ?? [];
  if (sign === undefined || (isPlain && sign)) return isPlain;
  // Counted as stored: "0100", typed into a field that held 0, has three digits.
  if (digits && read(before).length > digits) return true;
  return after !== undefined && decimals !== undefined && (decimals === 0 || after.length > decimals);
}

/** How far before the first digit a finger may still mean the place before it. */
const NEAR = 12;

/** Numbers are mostly right-aligned, so a tap beside one would put the caret at its start. */
function textStart(input: HTMLInputElement): number {
  const { fontWeight, fontSize, fontFamily, paddingLeft, paddingRight, textAlign } = getComputedStyle(input);
  const pen = document.createElement("canvas").getContext("2d")!;
  pen.font = `${fontWeight} ${fontSize} ${fontFamily}`;
  const { left, right } = input.getBoundingClientRect();
  const start = left + Number.parseFloat(paddingLeft);
  const free = right - Number.parseFloat(paddingRight) - start - pen.measureText(input.value).width;
  const share = { right: 1, end: 1, center: 0.5 }[textAlign] ?? 0;
  return start + free * share;
}

class Typing {
  private settings!: NumberField;
  /** What is stored, as text. */
  private stored = "";
  /** The value at the last render. If it comes again, what was typed since hasn't been taken. */
  private rendered = "";
  /** Text and selection before the latest change. */
  private before = { text: "", start: 0, end: 0 };
  /** Where a point was refused or decimals were cut: digits typed straight after it belong to them. */
  private cutAt?: number | null;
  private isEntered = false;
  private hasTyped = false;

  constructor(private readonly input: HTMLInputElement) {
    input.addEventListener("focus", () => this.enter());
    input.addEventListener("click", ({ clientX }) => this.tap(clientX));
    input.addEventListener("beforeinput", () => this.remember());
    input.addEventListener("input", (event) => this.type(event as InputEvent));
    input.addEventListener("blur", () => this.leave());
  }

  show(settings: NumberField): void {
    this.settings = settings;
    const text = withoutPadding(asText(settings.value));
    const isTyping = document.activeElement === this.input;
    const isCurrent = text === this.rendered || isSame(this.read(this.input.value), text);
    this.stored = text;
    this.rendered = text;
    if (!isTyping || !isCurrent) this.write(text);
  }

  private read(text: string): string {
    return (this.settings.read ?? tidyNumber)(text);
  }

  private write(text: string): void {
    if (this.input.value !== text) this.input.value = text;
    this.remember();
  }

  private remember(): void {
    const { value, selectionStart, selectionEnd } = this.input;
    this.before = { text: value, start: selectionStart ?? 0, end: selectionEnd ?? 0 };
  }

  private enter(): void {
    this.isEntered = true;
    if (this.settings.hidesZero && Number(this.stored) === 0) this.write("");
  }

  /** The first tap puts the caret at the end, a second one places it freely within the number. */
  private tap(x: number): void {
    const { input, isEntered } = this;
    // With a mouse, the user may have selected digits to type over them.
    const hasSelection = input.selectionStart !== input.selectionEnd;
    if (!hasSelection && (isEntered || (input.selectionEnd === 0 && x < textStart(input) - NEAR)))
      input.setSelectionRange(input.value.length, input.value.length);
    this.isEntered = false;
    this.cutAt = undefined;
  }

  private type(event: InputEvent): void {
    const { input, settings, before } = this;
    const typed = inAscii(input.value);
    const added = inAscii(event.data ?? "");
    const isDeletion = event.inputType?.startsWith("delete");
    const belongsToCut = this.cutAt === before.start && /^\d+$/.test(added);
    // A stored or calculated value may break the limits, and must still be deletable digit by digit.
    const isAllowed = isDeletion && isRefused(before.text, settings);
    if (!isAllowed && (belongsToCut || isRefused(typed, settings))) {
      event.stopImmediatePropagation();
      input.value = before.text;
      input.setSelectionRange(before.start, before.end);
      // After "1..", the digits belong to the first point: the second was a slip.
      if (added.endsWith(".") && before.text[before.start - 1] !== ".") this.cutAt = before.start;
      return;
    }
    const text = settings.cut?.(typed) ?? typed;
    const caret = Math.min(input.selectionStart ?? text.length, text.length);
    if (text !== input.value) {
      input.value = text;
      input.setSelectionRange(caret, caret);
    }
    this.cutAt = text === typed || isDeletion ? undefined : caret;
    this.remember();
    this.hasTyped = true;
    const earlier = this.stored;
    this.stored = this.read(text);
    if (settings.onInput(this.stored) === false) this.stored = earlier;
  }

  private leave(): void {
    const { input, hasTyped } = this;
    const typed = input.value;
    this.cutAt = undefined;
    this.hasTyped = false;
    this.write(this.stored);
    if (hasTyped) this.settings.onCommit?.(typed);
  }
}

class NumberFieldDirective extends Directive {
  private typing?: Typing;

  render(_settings: NumberField): unknown {
    return noChange;
  }

  override update({ element }: ElementPart, [settings]: [NumberField]): unknown {
    this.typing ??= new Typing(element as HTMLInputElement);
    this.typing.show(settings);
    return noChange;
  }
}

export const numberField = directive(NumberFieldDirective);

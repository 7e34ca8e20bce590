/**
 * An on-device debug console for faults in the field: a drawer over the pages that shows what is logged from now on. It
 * stays until the app is closed.
 */
import { html, render } from "lit-html";
import { format } from "#core/dates";

const KINDS = ["log", "info", "warn", "error"] as const;
type Kind = (typeof KINDS)[number];

interface Entry {
  kind: Kind;
  text: string;
  time: number;
}

/** Older entries are dropped to save memory. */
const MOST = 200;

const entries: Entry[] = [];
let drawer: HTMLElement | undefined;
let isOpen = true;

/** A second call changes nothing. */
export function open(): void {
  if (drawer) return;
  drawer = document.createElement("aside");
  drawer.className = "debug-console";
  document.body.append(drawer);
  for (const kind of KINDS) {
    const usual = console[kind];
    console[kind] = (...values: unknown[]) => {
      usual(...values);
      note(kind, values);
    };
  }
  window.addEventListener("error", ({ error, message }) => note("error", [error ?? message]));
  window.addEventListener("unhandledrejection", ({ reason }) => note("error", [reason]));
  note("info", [navigator.userAgent]);
}

function note(kind: Kind, values: unknown[]): void {
  entries.push({ kind, text: values.map(inWords).join(" "), time: Date.now() });
  entries.splice(0, entries.length - MOST);
  renderConsole();
}

function inWords(value: unknown): string {
  if (value instanceof Error) return value.stack ?? value.message;
  if (typeof value !== "object") return String(value);
  try {
    return JSON.stringify(value);
  } catch {
    return String(value);
  }
}

function renderConsole(): void {
  const toggle = () => {
    isOpen = !isOpen;
    renderConsole();
  };
  const clear = () => {
    entries.length = 0;
    renderConsole();
  };
  render(
    html`<header>
        <button type="button" @click=${toggle}>${isOpen ? "收起" : "调试"}</button>
        <button type="button" ?hidden=${!isOpen} @click=${clear}>清空</button>
      </header>
      <ol ?hidden=${!isOpen}>
        ${entries.map(({ kind, text, time }) => html`<li class=${kind}><time>${format(time, "HH:mm:ss")}</time>${text}</li>`)}
      </ol>`,
    drawer!,
  );
}

/** An in-app notification banner that slides in from the top and dismisses itself. */
import { html, render } from "lit-html";
import { picture } from "#screen/icons";

const STAYS = 3500;

interface Notice {
  title: string;
  text: string;
  onTap: () => void;
  onClose: () => void;
}

let place: HTMLElement | undefined;

export function showNotice({ title, text, onTap, onClose }: Notice): void {
  if (!place) {
    place = Object.assign(document.createElement("div"), { className: "notices" });
    place.setAttribute("aria-live", "polite");
    document.body.append(place);
  }
  const holder = document.createElement("div");
  const timer = setTimeout(close, STAYS);
  function close() {
    clearTimeout(timer);
    holder.remove();
    onClose();
  }
  const tap = () => {
    close();
    onTap();
  };
  render(
    html`<button type="button" class="notice" @click=${tap}>
      <img src=${picture("logo")} alt="" width="36" height="36" /><span><b>${title}</b><span>${text}</span></span>
    </button>`,
    holder,
  );
  place.append(holder);
}

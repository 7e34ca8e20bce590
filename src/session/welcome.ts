/** The slides that a first start shows: what the app is for, in three pictures. */
import { html, type TemplateResult } from "lit-html";
import { picture } from "#screen/icons";
import { type Layer, openLayer } from "#screen/layer";
import { button } from "#screen/views";
import { pressToLeave } from "#session/leaveApp";

/**
 * The order matters: a slide's position plus one picks its picture and class, so the first uses
 * `welcomescreen-picture1`. The last one carries the start button.
 */
const SLIDES = [
  { title: "拜访有计划", text: ["每天去哪些门店、走哪条路线", "打开就知道"] },
  { title: "现场有记录", text: ["到店签到、拍照留证", "陈列和库存随手记"] },
  { title: "目标有进展", text: ["销量、回款、费用的进度", "随时心中有数"] },
];

/** Opens the slides; `done` runs once they are closed, however far the user got. */
export function welcomeScreenFunc(done: () => void): void {
  // Kept outside the view, so that each render reads the current index for the dots.
  let shown = 0;
  const slides = openLayer({
    outlivesPage: true,
    kind: "cover",
    className: "welcomescreen",
    view: (layer) => view(layer, shown, show),
    onBackKey: pressToLeave,
    onClose: done,
  });
  // Scrolling reports the same index many times, so only a change renders again. It must not be
  // called with a new index before `openLayer` has returned, as `slides` is not set until then.
  function show(index: number) {
    if (index === shown) return;
    shown = index;
    slides.render();
  }
}

/**
 * The nearest slide counts as shown: at a width of 400, a scroll of 590 gives 1.475 and so index
 * 1, while 620 gives 1.55 and index 2.
 */
const view = (layer: Layer, shown: number, show: (index: number) => void): TemplateResult => html`
  <button type="button" class="welcomescreen-close" @click=${() => layer.close()}>跳过</button>
  <div class="welcomescreen-slides" tabindex="0" aria-label="功能介绍"
    @scroll=${({ currentTarget }: Event) => {
      const { scrollLeft, clientWidth } = currentTarget as HTMLElement;
      show(Math.round(scrollLeft / clientWidth));
    }}>
    ${SLIDES.map(
      ({ title, text }, index) => html`
        <section class="welcomescreen-slide">
          <img class="welcomescreen-picture${index + 1}" src=${picture(`welcomescreen-picture${index + 1}`)} alt="" />
          <h2>${title}</h2>
          <p>${text.map((line) => html`<span>${line}</span>`)}</p>
          ${index === SLIDES.length - 1 ? button({ text: "开始使用", onClick: () => layer.close() }) : ""}
        </section>`,
    )}
  </div>
  <div class="welcomescreen-dots" aria-hidden="true">
    ${SLIDES.map((_, index) => html`<i class=${index === shown ? "active" : ""}></i>`)}
  </div>`;

/** A page of running text under headings, such as the privacy policy. */
import { html, type TemplateResult } from "lit-html";
import { content, navbar, section } from "#screen/views";

export function chaptersPage(
  title: string,
  chapters: readonly { title: string; text: string }[],
): TemplateResult {
  const text = chapters.map((chapter) => html`<h2>${chapter.title}</h2><p>${chapter.text}</p>`);
  return html`${navbar({ title })}${content(section("", html`<div class="privacy-text">${text}</div>`))}`;
}

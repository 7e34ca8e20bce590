/** The side panel in which the author chooses a document's labels. */
import { html, type TemplateResult } from "lit-html";
import { getLabelGroups, type KnowledgeLabelGroup } from "#areas/knowledge/catalog";
import type { KnowledgeLabel } from "#areas/knowledge/record";
import { chipButton } from "#blocks/filter/chipButton";
import { rowsOf } from "#blocks/list/source";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { askLayer, type Layer } from "#screen/layer";
import { bottomBar, content, emptytip } from "#screen/views";

/** Resolves with the chosen labels in the panel's order, or with nothing if it is closed without confirming. */
export function pickLabels(current: readonly KnowledgeLabel[]): Promise<KnowledgeLabel[] | undefined> {
  let panel: LabelPanel | undefined;
  return askLayer<KnowledgeLabel[]>({
    kind: "side",
    className: "filter",
    // Without a handler the key would go on to the form, which asks whether to discard the input.
    onBackKey: () => panel?.host.close(),
    view: (answer, layer) => {
      panel ??= new LabelPanel(layer, current, answer);
      return panel.view();
    },
  });
}

const idOf = ({ lableId }: KnowledgeLabel): string => String(lableId);

class LabelPanel {
  private readonly groups: LoadedRecord<KnowledgeLabelGroup[]>;
  private readonly chosen: Set<string>;

  constructor(
    readonly host: Layer,
    current: readonly KnowledgeLabel[],
    private readonly answer: (labels: KnowledgeLabel[]) => void,
  ) {
    this.groups = loadedRecord(host, { load: getLabelGroups });
    this.chosen = new Set(current.map(idOf));
  }

  view(): TemplateResult {
    // Confirming before the labels have come would wipe those of the form.
    const disabled = !this.groups.value;
    const list = this.groups.view((groups) =>
      groups.length ? groups.map((one) => this.group(one)) : emptytip(),
    );
    return html`<div class="filter-body">
      ${content(list, "filter-items")}
      ${bottomBar([
        { text: "清空", kind: "plain", disabled, onClick: () => this.clear() },
        { text: "完成", disabled, onClick: () => this.confirm() },
      ])}
    </div>`;
  }

  private group({ name, lables }: KnowledgeLabelGroup): TemplateResult {
    return html`<section class="filter-item">
      <h2>${name}</h2>
      <div class="filter-chips" role="group" aria-label=${name ?? ""}>${rowsOf(lables).map((label) => this.chip(label))}</div>
    </section>`;
  }

  private chip(label: KnowledgeLabel): TemplateResult {
    const isChosen = this.chosen.has(idOf(label));
    return chipButton(label.lableName, isChosen, () => this.toggle(idOf(label)));
  }

  private toggle(id: string): void {
    if (!this.chosen.delete(id)) this.chosen.add(id);
    this.host.render();
  }

  private clear(): void {
    this.chosen.clear();
    this.host.render();
  }

  private confirm(): void {
    const labels = rowsOf(this.groups.value).flatMap(({ lables }) => rowsOf(lables));
    this.answer(labels.filter((label) => this.chosen.has(idOf(label))));
  }
}

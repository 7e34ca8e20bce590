/**
 * Asks for the filter of a list:
 *
 *     const filter = await openPanel(customerFilter.commonClientType, this.filter);
 *     if (!filter) return;
 *     this.filter = filter;
 *     this.list.reload();
 *     // … and in the request: { channelTypeIds: joined(this.filter.agentType) }
 */
import type { PanelItem, PanelValues } from "#blocks/filter/field";
import { Panel } from "#blocks/filter/panel";

/** A table of items. */
export type PanelMode = readonly PanelItem[];

export interface OpenOptions {
  /** All items show `values`, those too that else start afresh: the panel opens again after a way elsewhere. */
  again?: boolean;
}

/** Nothing when the panel was closed without its button. */
export function openPanel(
  mode: PanelMode,
  values: PanelValues = {},
  { again = false }: OpenOptions = {},
): Promise<PanelValues | undefined> {
  return new Promise((resolve) => {
    const panel = new Panel(mode, {
      values,
      again,
      isAllOrNothing: true,
      confirm() {
        resolve(panel.values());
        panel.close();
      },
      closed: () => resolve(undefined),
    });
    panel.open();
  });
}

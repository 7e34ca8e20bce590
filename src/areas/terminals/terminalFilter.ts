/**
 * What a terminal list can be narrowed by. The terminal types belong to a channel: they come when the user taps
 * one. Every opening starts with the terminals in service, unless the user looks for the others.
 */

import type { ChannelType } from "#areas/terminals/terminal";
import { Filter, type FilterData } from "#blocks/filter/filter";
import { get_terminal_types } from "#core/baseData";

const CHANNEL = "search_IN_canalType.id";
const TYPE = "search_IN_terminalBases.seniorTerminalType.id";
const STATE = "search_EQ_terminalBases.isEnable";
const [DISABLED, ENABLED] = ["2", "1"];

const several = { type: "refer", multi: true, searchable: true, pageable: true } as const;

/** Whether the choices leave out anything that the list shows by itself. */
export const isNarrowed = ({ [STATE]: state = ENABLED, ...choices }: FilterData): boolean =>
  state !== ENABLED || Object.values(choices).some(Boolean);

export class TerminalFilter {
  private readonly filter: Filter;
  /** The channel whose types are wanted: those of an earlier tap may come later. */
  private channel?: string;

  constructor(confirm: (choices: FilterData) => void) {
    this.filter = new Filter(
      [
        { ...several, label: "人员", key: "search_IN_terminalPersons.person.id", referType: "TERperson" },
        { ...several, label: "区域", key: "search_IN_terminalMarkets.cityMarket.id", referType: "TERareas" },
        {
          ...several,
          label: "经销商",
          key: "search_IN_terminalSuppliers.customer.id",
          referType: "customer_search",
        },
        {
          type: "checklist",
          label: "渠道类型",
          key: CHANNEL,
          dataSource: [],
          onChoose: ({ value }) => this.offerTypes(value),
        },
        { type: "checklist", label: "终端类型", key: TYPE, dataSource: [], multi: true, hidden: true },
        {
          type: "checklist",
          label: "启用状态",
          key: STATE,
          dataSource: [
            { name: "停用", value: DISABLED },
            { name: "启用", value: ENABLED },
          ],
        },
      ],
      () => confirm(this.filter.getFilterData()),
    );
  }

  offerChannels(channels: readonly ChannelType[]): void {
    this.filter.setDataSource(CHANNEL, Filter.formatChecklist(channels));
  }

  show(): void {
    this.channel = undefined;
    this.filter.show();
    // Types that nobody sees must not narrow the list.
    this.filter.setDataSource(TYPE, []);
    this.filter.showItem(TYPE, false);
    if (this.filter.getFilterData()[STATE] !== DISABLED) this.filter.mark(STATE, ENABLED);
  }

  private offerTypes(channel: string): void {
    this.channel = channel;
    get_terminal_types(
      ({ content }) => {
        if (this.channel !== channel) return;
        this.filter.setDataSource(TYPE, Filter.formatChecklist(content ?? []));
        this.filter.showItem(TYPE, true);
      },
      { search_EQ_canalType$id: channel },
    );
  }
}

/** The filter of the terminal lists. */
import { channelTypes } from "#areas/terminals/terminal";
import { chips, formatChecklist } from "#blocks/filter/chips";
import { type Choices, joined } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import type { Panel } from "#blocks/filter/panel";
import { refer, several } from "#blocks/filter/refer";
import { contentOf } from "#blocks/list/source";
import { terminalTypes } from "#core/baseData";

const TYPE = "search_IN_terminalBases.seniorTerminalType.id";
const STATE = "search_EQ_terminalBases.isEnable";
const [DISABLED, ENABLED] = ["2", "1"];

export const ENABLED_STATES: Choices = [
  { name: "停用", value: DISABLED },
  { name: "启用", value: ENABLED },
];

/** `hasChannel` tells which channels belong to the list. */
export const terminalFilter = (hasChannel: (id: string) => boolean): FilterDefinition => ({
  items: [
    refer({ ...several, key: "search_IN_terminalPersons.person.id", label: "人员", referType: "TERperson" }),
    refer({
      ...several,
      key: "search_IN_terminalMarkets.cityMarket.id",
      label: "区域",
      referType: "TERareas",
    }),
    refer({
      ...several,
      key: "search_IN_terminalSuppliers.customer.id",
      label: "经销商",
      referType: "customer_search",
    }),
    chips({
      key: "search_IN_canalType.id",
      label: "渠道类型",
      choose: "one",
      chips: async () => formatChecklist(await channelTypes()).filter(({ value }) => hasChannel(value)),
      onChoose: ({ value }, panel) => showTypesOf(value, panel),
    }),
    chips({ key: TYPE, label: "终端类型", chips: [], hidden: true }),
    chips({ key: STATE, label: "启用状态", choose: "one", chips: ENABLED_STATES }),
  ],
  reopens: "blank",
  onOpen(panel) {
    panel.chips(TYPE).hide();
    if (joined(panel.values()[STATE]) !== DISABLED) panel.chips(STATE).mark(ENABLED);
  },
  // The unfiltered list shows enabled terminals, so that choice alone is no filter.
  isSet: ({ [STATE]: state, ...others }) =>
    (state !== undefined && joined(state) !== ENABLED) || Object.values(others).some((one) => joined(one)),
});

function showTypesOf(channelId: string, panel: Panel): void {
  const load = async () =>
    formatChecklist(contentOf(await terminalTypes({ search_EQ_canalType$id: channelId })));
  panel.chips(TYPE).replace(load);
}

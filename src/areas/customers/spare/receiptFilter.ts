/** The filter of the dealer side's payment list. That list isn't part of the app at present. */
import { html, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { agentTrees } from "#areas/customers/spare/otherFilters";
import { ChoiceList } from "#blocks/choice/choiceList";
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import { text, written } from "#blocks/filter/entries";
import { type Choices, joined } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { ALL, LayerField } from "#blocks/filter/layerField";
import type { Panel } from "#blocks/filter/panel";
import { listService, rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import { get, reportFailure } from "#core/service";
import { icon } from "#screen/icons";
import type { RowOptions } from "#screen/views";

type Agent = Nullable<{
  id: string;
  cName: string;
  oAgentCategory: { cName: string };
  oAddress: { cCity: string; cArea: string; cAddress: string };
}>;

const listAgents = listService<Agent, object, { data: { agents: Agent[]; count: number } }>(
  "HTTP_AGENT_GETAGENTLIST",
  {
    size: 20,
    firstPage: 1,
    pageName: "pageIndex",
    sizeName: "pageSize",
    read: (reply) => ({ rows: reply?.data?.agents, total: reply?.data?.count }),
  },
);

const agentRow = ({ cName, oAgentCategory, oAddress }: Agent): RowOptions => ({
  title: cName,
  lines: [oAgentCategory?.cName, [oAddress?.cCity, oAddress?.cArea, oAddress?.cAddress].join("")],
});

/** A dealer's name, typed or taken from a list. */
class AgentName extends LayerField {
  readonly type = "textarea";

  override view(): TemplateResult {
    const { label } = this.settings;
    const type = ({ target }: Event) => this.choose(written((target as HTMLInputElement).value));
    return this.frame(html`
      <h2>${label}</h2>
      <div class="filter-range">
        <input class="filter-text" aria-label=${label} placeholder="请输入或选择" .value=${live(joined(this.chosen))} @input=${type} />
        <button type="button" class="form-button" aria-label="选择${label}" @click=${() => this.open()}>${icon("more")}</button>
      </div>`);
  }

  protected open(): void {
    const list = new ChoiceList<Agent>(this.panel, {
      load: (keyword) => listAgents({ statuId: -1, value: keyword }),
      row: agentRow,
      search: "客户名称",
      moreByButton: true,
      moreText: "点击加载更多",
      chosen: rowsOf(this.chosen?.map(({ record }) => record as Agent)),
      onFailure: (failure) => {
        reportFailure(failure);
        if (failure.kind !== "session") this.panel.leavePage();
      },
      done: ([record]) => this.take(written(record?.cName ?? "").map((name) => ({ ...name, record }))),
    });
    this.panel.cover(() => this.layer({ above: list.field(), inner: list.view() }));
  }
}

const ANY_TYPE = { name: ALL, value: "all" };
const ANY_METHOD = { name: ALL, value: "" };
/** Only this payment type has methods. */
const ONLINE = "1";
const METHODS = [ANY_METHOD, ...fixedChips({ Lumbrel支付: "3", 支付宝: "4", 微信: "5" })];

/** A failure leaves only this row empty. */
async function payTypes(): Promise<Choices> {
  const reply = await get<{ code: number; data: object[] }>("HTTP_PAYMENT_GETPAYTYPES").catch(
    (failure) => void reportFailure(failure),
  );
  const isList = Number(reply?.code) === 200 && Array.isArray(reply?.data);
  return isList ? [ANY_TYPE, ...formatChecklist(rowsOf(reply.data), "cName", "value")] : [];
}

/** Hiding the row also drops its choice, which would go on filtering unseen. */
function showMethods(payType: string, panel: Panel): void {
  const methods = panel.chips("orderSettlementWays");
  if (payType !== ONLINE) methods.hide();
  else if (methods.hidden) {
    const chosen = joined(methods.chosen);
    methods.replace(METHODS);
    methods.mark(chosen);
  }
}

const twoDigitYear = (day: string) => day.slice(2);
const ONE_OF = { choose: "always one", clearsToFirst: true } as const;

export const receiptFilter: FilterDefinition = {
  items: [
    text({ key: "payNo", label: "支付单号" }),
    text({ key: "orderNo", label: "核销单号" }),
    (panel) => new AgentName(panel, { key: "orderAgentName", label: "客户名称", title: "选择客户名称" }),
    range({
      startKey: "orderStartDate",
      endKey: "orderEndDate",
      label: "支付时间",
      format: [twoDigitYear, twoDigitYear],
      periodKey: "orderDateRangeSelect",
      periods: [
        { name: "近7天", days: 7 },
        { name: "近1个月", months: 1 },
        { name: "近3个月", months: 3 },
      ],
    }),
    ...agentTrees,
    chips({
      ...ONE_OF,
      key: "orderPayType",
      label: "支付类型",
      chips: payTypes,
      starts: (applied) => (applied?.length ? applied : [ANY_TYPE]),
      onChoose: ({ value }, panel) => showMethods(value, panel),
    }),
    chips({ ...ONE_OF, key: "orderSettlementWays", label: "支付方式", chips: METHODS, hidden: true }),
  ],
  empty: "send",
  leavesOnFailure: true,
  isSet: (values) => Object.values(values).some((choices) => !["", ANY_TYPE.value].includes(joined(choices))),
  onOpen: (panel) => showMethods(joined(panel.chips("orderPayType").chosen), panel),
};

/** The list of channel agreements, that of group-purchase agreements and, without a module, that of both. */
import { html, type TemplateResult } from "lit-html";
import { type Agreement, listAgreements } from "#areas/agreements/agreement";
import { addTerminalButton, agreementRow, periodFilters } from "#areas/agreements/agreementRow";
import { openAgreement } from "#areas/agreements/openAgreement";
import { chips, formatChecklist } from "#blocks/filter/chips";
import { listFilter } from "#blocks/filter/filter";
import { refer, several } from "#blocks/filter/refer";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { contentOf } from "#blocks/list/source";
import { BASE_DATA_KEY, cachedQuery, type TerminalChoice } from "#core/baseData";
import { settings } from "#core/config";
import type { Maybe } from "#core/nullable";
import { router } from "#core/router";
import { get, type ListQuery, type Paged } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { dotted } from "#core/texts";
import { approveStatus } from "#screen/helpers";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, type RowOptions } from "#screen/views";

interface Module {
  title: string;
  channels: ListQuery;
  has: (channelId: Maybe<string>) => boolean;
}

const groups = settings.groupPurchaseChannelId;
const MODULES = new Map<unknown, Module>([
  ["202", { title: "渠道协议列表", channels: { search_NOTEQ_ext27: groups }, has: (id) => id !== groups }],
  ["217", { title: "团购协议列表", channels: { search_EQ_ext27: groups }, has: (id) => id === groups }],
]);
const ALL: Module = { title: "终端协议列表", channels: {}, has: () => true };

const STATES = ["自由态", "审批中", "审批通过"].map((name, code) => ({ name, value: String(code) }));

type Grade = TerminalChoice & { canalTypeName?: Maybe<string> };

async function grades({ has }: Module): Promise<Grade[]> {
  const organization = getValueFromLocalStorage("organizationId");
  const query = {
    page: 0,
    size: 999,
    sort: "name",
    "search_EQ_organization.id": organization,
    url: router.HTTP_POS_GRADE,
  };
  const reply = await cachedQuery({
    query,
    keySuffix: BASE_DATA_KEY,
    ask: () => get<Paged<Grade>>("HTTP_POS_GRADE", query),
  });
  const own = contentOf(reply).filter(({ canalTypeId }) => has(canalTypeId));
  // Channels may give their grades the same names.
  const isAmbiguous = (grade: Grade) => own.some((other) => other !== grade && other.name === grade.name);
  return own.map((grade) =>
    grade.canalTypeName && isAmbiguous(grade)
      ? { ...grade, name: `${grade.canalTypeName}${grade.name ?? ""}` }
      : grade,
  );
}

export default class POSAdjustListPage extends Page<{ selfPid?: string }> {
  static override pageName = "POSAdjustList";

  private readonly module = MODULES.get(this.query.selfPid) ?? ALL;
  private readonly filter = listFilter(
    this,
    {
      items: [
        refer({ ...several, key: "search_IN_terminalMarketId", label: "区域", referType: "TERareas" }),
        refer({ ...several, key: "search_IN_customerId", label: "经销商", referType: "customer_search" }),
        chips({
          key: "search_IN_newLevelid",
          label: "新终端等级",
          chips: async () => formatChecklist(await grades(this.module)),
        }),
        ...periodFilters,
        chips({ key: "search_IN_auditStatus", label: "审批状态", chips: STATES }),
      ],
      reopens: "blank",
    },
    () => this.list.reloadFromTop(),
  );

  private readonly list = pagedList(this, {
    load: () => listAgreements({ ...this.module.channels, ...this.filter.getFilterData() }),
    row: (agreement) => this.row(agreement),
  });

  private row(agreement: Agreement): RowOptions {
    const { newLevelname, customerName, auditStatus, terminalid } = agreement;
    const fromPageUrl = this.page.url;
    return {
      ...agreementRow(agreement, dotted(newLevelname, customerName)),
      after: approveStatus(auditStatus),
      onClick: () => openAgreement(agreement, { fromPageUrl, selfPid: this.query.selfPid }),
      button: {
        text: "终端",
        label: "查看终端",
        onClick: () => openPage("pages/posterminaldetail", { posId: terminalid, fromPageUrl }),
      },
    };
  }

  view(): TemplateResult {
    const { selfPid } = this.query;
    return html`
      ${navbar({ title: this.module.title, right: [addTerminalButton(this.page.url, selfPid)] })}
      ${listBar({
        search: {
          text: "搜索终端名称",
          onClick: () => openPage("pages/clienteleSearch?listType=TerminalType", { selfPid }),
        },
        filter: this.filter,
        count: this.list.countText("份协议"),
      })}
      ${content(this.list.view())}`;
  }
}

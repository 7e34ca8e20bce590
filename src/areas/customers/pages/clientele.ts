/** The user's customers, of every channel but the retailers'. The customer analysis shows here whom it counted. */
import { html, type TemplateResult } from "lit-html";
import { type AnalysisFigure, listCustomersBehind } from "#areas/customers/customer";
import {
  type CustomerListKind,
  CustomerListPage,
  type CustomerListQuery,
  customerRow,
} from "#areas/customers/customerListPage";
import { pagedList } from "#blocks/list/pagedList";
import { content, navbar } from "#screen/views";

interface Opening extends CustomerListQuery, AnalysisFigure {
  fromPage?: string;
}

export default class ClientelePage extends CustomerListPage<Opening> {
  static override pageName = "clientele";

  protected readonly kind: CustomerListKind = {
    listType: "commonClientType",
    titles: { all: "全部客户", owner: "我负责的客户" },
    titleClasses: { all: "clientAllTitle", owner: "clientTitle" },
    channels: { "search_NOTEQ_channelType.code": "02" },
    size: 15,
    menuType: "2",
    detailPage: "pages/varnholt/clienteleMessage",
  };

  private readonly counted = pagedList(this, {
    load: () => {
      const { currentMarketAreaId, dateType, numType } = this.query;
      return listCustomersBehind({ currentMarketAreaId, dateType, numType });
    },
    row: customerRow,
    pull: false,
  });

  override view(): TemplateResult {
    const isAnalysis = this.query.fromPage === "analysis" && this.query.type === "11";
    if (!isAnalysis) return super.view();
    const count = this.counted.loading || this.counted.failed ? "" : `（${this.counted.rows.length}）`;
    return html`
      ${navbar({ title: `客户明细${count}` })}
      ${content(this.counted.view())}`;
  }
}

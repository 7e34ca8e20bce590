/** The older dealer account page: balance, orders, products and the user's other accounts. */
import { html, type TemplateResult } from "lit-html";
import {
  type BaseInfo,
  balanceText,
  getBalance,
  getBaseInfo,
  getLinkedAccounts,
  type LinkedAccount,
  rights,
} from "#areas/dealer/dealer";
import { switchAccount } from "#areas/dealer/switchAccount";
import { ORDER_STATES } from "#areas/ordering/order/storedOrders";
import { loadedRecord } from "#blocks/loadedRecord";
import { cache } from "#core/cache";
import { appContext } from "#core/config";
import { reportFailure } from "#core/service";
import { NOT_ALLOWED } from "#core/shop";
import { toast } from "#screen/dialogs";
import { avatarImg } from "#screen/helpers";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { button, content, listRow, navbar, type Part, rows, section } from "#screen/views";
import { shopSettings } from "#session/shop";
import { initApp, showTabAt } from "#session/tabs";

const { saved: _, ...ORDER_TYPES } = ORDER_STATES;
const PRODUCT_LISTS = {
  favoriteProduct: "收藏商品",
  recentBuyProduct: "最近订购",
  historyProduct: "浏览记录",
};

export default class UserPage extends Page {
  private readonly base = loadedRecord(this, {
    load: async () => (await getBaseInfo()) ?? {},
    onLoad: () => {
      void this.loadAccounts().catch(reportFailure);
    },
  });
  private readonly balance = loadedRecord(this, {
    load: async () => {
      await shopSettings();
      return mayKnowBalance() ? ((await getBalance()) ?? {}) : undefined;
    },
  });
  private accounts: readonly LinkedAccount[] = [];
  private portrait?: string;

  /** The avatar was changed on another page. */
  override refresh(detail?: { cUrl?: string }): void {
    this.portrait = detail?.cUrl;
    this.render();
  }

  /** The user may come back from a payment, which changes the balance. */
  override afterFromPageBack(): void {
    void this.balance.load();
  }

  private async loadAccounts(): Promise<void> {
    this.accounts = (await getLinkedAccounts()) ?? [];
    this.render();
  }

  view(): TemplateResult {
    return html`${navbar({ title: "我的账户" })}
      ${content(this.base.view((base) => [this.who(base), orders(), products(), backToCompany()]))}`;
  }

  private who({ user }: BaseInfo) {
    const { cFullName, cName, cUrl, oCorpration: company } = user ?? {};
    const phone = company?.cPhone;
    const own: Part[] = [
      this.balance.value ? listRow({ title: balanceText(this.balance.value) }) : "",
      this.balance.failureLine(),
      this.accounts.length ? listRow({ title: "切换账号", onClick: () => switchAccount(this.accounts) }) : "",
    ];
    return section(
      "",
      rows([
        listRow({
          media: html`<img class="portrait" src=${avatarImg(this.portrait ?? cUrl)} alt="" />`,
          title: cFullName ?? cName,
          lines: [company?.cName],
        }),
        phone
          ? listRow({ title: "客服电话", after: html`<a class="external" href="tel:${phone}">${phone}</a>` })
          : "",
        appContext.corpUser ? "" : own,
      ]),
    );
  }
}

const mayKnowBalance = () => rights()?.["agentReturnPayShow"] && rights()?.["agentReturnAccountShow"];

/** Hide the entry from users who may see no kind of bill. */
function orders() {
  const isAllowed = ["agentOrderShow", "agentExpenseOrderList", "agentRetunListShow"].some(
    (right) => rights()?.[right],
  );
  if (!isAllowed) return "";
  const open = (query?: object) => {
    cache.del("orderListSearchParams");
    void openPage("pages/ordersList", query);
  };
  return section(
    "",
    rows([
      listRow({ title: "我的订单", after: "全部", onClick: () => open() }),
      ...Object.entries(ORDER_TYPES).map(([selectedOrderType, title]) =>
        listRow({ title, onClick: () => open({ selectedOrderType }) }),
      ),
    ]),
  );
}

function products() {
  const open = (dataType: string) =>
    rights()?.["agentProductMenu"]
      ? openPage("pages/products", { dataType, nosort: "yes" })
      : toast(NOT_ALLOWED);
  return section(
    "",
    rows(Object.entries(PRODUCT_LISTS).map(([kind, title]) => listRow({ title, onClick: () => open(kind) }))),
  );
}

/** For the company's staff, who order in a dealer's name. */
function backToCompany() {
  const leave = () => {
    initApp(true);
    appContext.isAgentOrder = false;
    cache.del("sanOrderProcuts");
    void showTabAt(0);
  };
  return button({
    text: "返回企业端",
    kind: "plain",
    className: "dealer-orders",
    hidden: !appContext.corpUser,
    onClick: leave,
  });
}

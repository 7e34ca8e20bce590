/** The promotion goods of an application. They can be edited before its approval, and claimed after it. */
import { html, nothing, type TemplateResult } from "lit-html";
import { hasStatus, isLocked } from "#areas/activities/activity";
import { goodsRow } from "#areas/activities/promotionGoods/goodsRow";
import {
  goodsAmount,
  goodsTotal,
  listPromotionGoods,
  type PromotionGoods,
} from "#areas/activities/promotionGoods/promotionGoods";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar, type Part } from "#screen/views";

export default class ActivityApplyGenreListPage extends Page<{
  applyId?: string;
  /** The application's. */
  approveStatus?: string | number;
  pageType?: string;
}> {
  private readonly list = pagedList<PromotionGoods>(this, {
    load: () => unpaged(() => listPromotionGoods(this.query.applyId)),
    row: goodsRow,
    // Rows that aren't stored yet have no id.
    key: (goods) => goods,
  });

  view(): TemplateResult {
    const { list } = this;
    return html`${navbar({ title: "助促销品" })}${content(list.view())}${list.rows.length ? this.bar() : nothing}`;
  }

  private bar(): Part {
    const { query } = this;
    // Others may have changed or claimed goods since the list was loaded.
    const withLatest = (open: (listData: PromotionGoods[]) => Promise<void>) => () =>
      this.write(async () => open(await listPromotionGoods(query.applyId)));
    const edit = withLatest((listData) =>
      openPage("pages/mkma/activityApplyCompile", { listData, applyId: query.applyId }),
    );
    const claim = withLatest((listData) => openPage("pages/mkma/activityApplyChooseList", { listData }));
    return bottomBar(
      [
        { text: "编辑", hidden: isLocked(query), onClick: edit },
        { text: "领用", hidden: !hasStatus(query, "PASS"), onClick: claim },
      ],
      totalLine({ 合计: goodsAmount(goodsTotal(this.list.rows)) }),
    );
  }
}

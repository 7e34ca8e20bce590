/** What a salesperson starts from the schedule besides visits, in a sheet below the thumb. */

import { html } from "lit-html";
import { channelsToAdd } from "#areas/customers/channel";
import { constant } from "#core/constant";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { askLayer } from "#screen/layer";
import { openPage } from "#screen/stack";
import { type TileGlyph, tile } from "#screen/tiles";

export type QuickAction = "schedulevisit" | "clienteleadd" | "dailyreport" | "threeLevelMeeting" | "target";

const ACTIONS: Record<QuickAction, [text: string, glyph: TileGlyph, id?: string]> = {
  schedulevisit: ["新增拜访", "icon-workbench_visit"],
  clienteleadd: ["新增零售商", "icon-workbench_retailer"],
  dailyreport: ["写日报", "icon-workbench_w_report"],
  threeLevelMeeting: ["活动申请", "icon-workbench_zhongduan"],
  target: ["新增目标", "icon-workbench_target", "addtarget"],
};

export const askQuickAction = (): Promise<QuickAction | undefined> =>
  askLayer<QuickAction>({
    kind: "sheet",
    className: "quick-actions trade-div",
    view: (answer, layer) => html`
      <div class="exContent">
        <div id="choseExClient" class="module-grid">
          ${Object.entries(ACTIONS).map(
            ([type, [text, glyph, id]]) => html`
              <button type="button" class="home-modules" data-type=${type} id=${id ?? ""} @click=${() => answer(type as QuickAction)}>
                ${tile("", glyph)}<span>${text}</span>
              </button>`,
          )}
        </div>
      </div>
      <footer class="exBottom">
        <button type="button" class="btnCloseEx menu-cancel" aria-label="关闭" @click=${() => layer.close()}>${icon("close")}</button>
      </footer>`,
  });

/** The id of the retailers' channel differs from system to system; only its code is the same everywhere. */
export async function addRetailer(): Promise<void> {
  const channels = await channelsToAdd("9", { showPreloader: true });
  if (!channels?.length) return void toast("没有获取到零售商的渠道id,请联系管理员", "error");
  const retailers = channels.find(({ code }) => code === constant.KEY_TEMPLATE_SECONDCUTOMER_ID);
  if (retailers)
    void openPage("pages/clienteleAdded", { isNew: "true", isFastAdd: "true", channelId: retailers.id });
}

/** The sheet for switching between a user's accounts. */
import { html } from "lit-html";
import type { LinkedAccount } from "#areas/dealer/dealer";
import { appContext } from "#core/config";
import { isOn } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { avatarImg } from "#screen/helpers";
import { icon } from "#screen/icons";
import { askLayer } from "#screen/layer";
import { listRow, rows } from "#screen/views";

const shownName = ({ bAgentType, cFullName }: LinkedAccount): string =>
  (isOn(bAgentType) ? "订货端:" : "企业端:") + (cFullName ?? "");

export async function switchAccount(accounts: readonly LinkedAccount[]): Promise<void> {
  const userId = await askLayer<string | undefined>({
    kind: "sheet",
    className: "menu-sheet switch-account",
    view: (answer, layer) => html`
      <h2>切换账号</h2>
      ${rows(
        accounts.map((account) =>
          listRow({
            media: html`<img src=${avatarImg(account.oCorpration?.cLogo)} alt="" />`,
            title: account.oCorpration?.cName,
            lines: [shownName(account)],
            arrow: false,
            after: account.id === appContext.userId ? icon("done") : "",
            onClick: () => account.id && answer(account.id),
          }),
        ),
      )}
      <button type="button" class="menu-cancel" @click=${() => layer.close()}>取消</button>`,
  });
  if (!userId) return;
  if (appContext.switchAccent) appContext.switchAccent(userId);
  else toast("功能稍后开放！");
}

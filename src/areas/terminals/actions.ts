/** What can be done to a terminal from its page: the entries behind the button "…". */

import { disablingApproval, reportFailedStart } from "#areas/terminals/approval";
import { isTerminalModule } from "#areas/terminals/modules";
import { openStopSupply } from "#areas/terminals/stopSupply";
import { enableTerminal, getTerminal, isEnabled, type Terminal } from "#areas/terminals/terminal";
import { ApprovalStart } from "#blocks/approval/approvalStart";
import { openCommentPopup } from "#blocks/approval/commentPopup";
import { startConfirmed } from "#blocks/approval/workflow";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import type { LoadedRecord } from "#blocks/loadedRecord";
import { constant } from "#core/constant";
import { currentOrganization } from "#core/user";
import { ask, toast } from "#screen/dialogs";
import type { Page } from "#screen/page";
import { goBack, openPage, refreshPage } from "#screen/stack";

type DetailPage = Page<{ selfPid?: string }>;

const LIST = "pages/posterminal";

export function terminalActions(
  page: DetailPage,
  terminal: Terminal,
  record: LoadedRecord<Terminal>,
): Record<string, () => unknown> {
  const { selfPid } = page.query;
  const stay = () => {
    refreshPage(LIST);
    refreshPage("pages/clienteleSearch");
    return record.load();
  };
  const toList = () => goBack({ url: LIST, force: true, query: { selfPid } });
  if (!isEnabled(terminal)) return { 启用: () => enable(page, terminal, stay) };
  return {
    编辑: () =>
      record.withLatest((posDTO) =>
        openPage("pages/posterminaladd", {
          fromPageUrl: "pages/posterminaladd",
          posDTO,
          isFastAdd: true,
          selfPid,
        }),
      ),
    停用: () => askToDisable(page, terminal, toList),
    协议: () => raiseAgreement(page, terminal),
    停止供货: () => openStopSupply(page, terminal, isTerminalModule(selfPid) ? toList : stay),
  };
}

async function enable(page: DetailPage, terminal: Terminal, done: () => unknown): Promise<void> {
  if (!(await ask("是否启用？"))) return;
  await page.write(async () => {
    await enableTerminal(terminal);
    void toast("启用成功!", "success");
    await done();
  });
}

function askToDisable(page: DetailPage, { id, baseId, code }: Terminal, done: () => unknown): void {
  const { process, startComment } = disablingApproval;
  const { FREE, APPROVING } = constant.APPROVESTATUS;
  // The state may still be that of an earlier request, passed or refused. Only "in approval" tells that this one arrived.
  const start = new ApprovalStart(async () =>
    Number((await getTerminal(id)).state) === APPROVING ? APPROVING : FREE,
  );
  const send = async (reason: string) => {
    if (await start.hasArrived()) return;
    const comment = startComment + reason;
    await start.send(() => startConfirmed({ process, comment, id: baseId ?? "", code, busiBillParam: id }));
  };
  openCommentPopup(page, {
    title: "请输入停用的理由（必填）",
    okText: "停用",
    emptyText: "必须输入停用原因",
    dictates: true,
    send,
    failed: reportFailedStart,
    done: () => toast("终端停用申请发起成功", "success").then(done),
  });
}

function raiseAgreement({ page, query }: DetailPage, terminal: Terminal): Promise<void> {
  const { id, canalTypeId, seniorTerminalTypeId, terminalGradeId } = terminal;
  storeTerminalContext({
    chanalType: canalTypeId,
    seniorTerminalType: seniorTerminalTypeId,
    terminalGradeId,
  });
  return openPage("pages/posadjustgrade", {
    fromPageUrl: page.url,
    selfPid: query.selfPid,
    posDTO: terminal,
    isFastAdd: true,
    // The terminal's `organizationId` is the unit that filed it first, which may have other dealers and goods.
    organzationId: currentOrganization().organizationId,
    terminalStoreId: id,
    canalTypeId,
  });
}

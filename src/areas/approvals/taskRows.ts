/** How the inbox shows a task or a submission, from either system. */

import type { ErpTask, PlatTask } from "#areas/approvals/tasks";
import { dotted } from "#core/texts";
import { datefmtime, generateAvatar } from "#screen/helpers";
import type { RowOptions } from "#screen/views";

/** Bills by the keys of their processes; those of activities vary. */
const PLAT_BILLS: Readonly<Record<string, string>> = {
  customer_form_6: "客户申请",
  cust_transfer: "客户移交",
  terminal_degree_apply: "终端协议申请",
  terminal_stop_apply: "终端协议终止申请",
  terminal_disable_apply: "终端停用申请",
  refund_apply: "退票申请",
  customer_sale_target: "销售目标调整",
  returnmoy_apply: "回款目标调整",
};

const platTitle = ({ processDefinitionName, billType }: PlatTask): string =>
  processDefinitionName ?? PLAT_BILLS[billType ?? ""] ?? "审批单据";

export const orderListCardPlatTemp = (task: PlatTask): RowOptions => ({
  media: generateAvatar(task.applyName),
  title: platTitle(task),
  after: datefmtime(task.lastProcessOperTime ?? task.applyTime),
  lines: [task.keyInformation, dotted(task.applyName, task.bussinessBillNo)],
});

/** For the user's own bills, show the current approver. */
export const orderListCardPlatSendTemp = (task: PlatTask): RowOptions => ({
  title: platTitle(task),
  after: datefmtime(task.lastProcessOperTime ?? task.applyTime),
  lines: [
    task.keyInformation,
    dotted(task.bussinessBillNo, task.lastProcessOperName && `最后操作人：${task.lastProcessOperName}`),
  ],
});

/** Types of bills as the ERP system numbers them. */
const ERP_BILLS: Readonly<Record<string, string>> = {
  "4313": "价格调整申请",
  "4320": "信用额度申请",
  "4642": "助促销品申请",
};

export const orderListCardERPSENDTemp = (task: ErpTask): RowOptions => ({
  title: ERP_BILLS[task.billType?.slice(0, 4) ?? ""] ?? task.billtypename ?? "ERP单据",
  after: datefmtime(task.senddate),
  lines: [task.billno],
});

export const orderListCardERPTemp = (task: ErpTask): RowOptions => ({
  ...orderListCardERPSENDTemp(task),
  media: generateAvatar(task.sendername),
  lines: [dotted(task.sendername, task.billno)],
});

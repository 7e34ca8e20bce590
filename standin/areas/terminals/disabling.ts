/** The application to disable a terminal: the bill is the terminal itself. */
import { STATE } from "#standin/approvalFlow";
import { outlets, settleDisabling } from "#standin/data/outlets";
import { dayMs } from "#standin/data/random";
import { provide } from "#standin/provide";

const REQUESTS = [
  { by: "sales", state: STATE.running, reason: "门店转让" },
  { by: "sales", state: STATE.running, reason: "拆迁停业" },
  { by: "sales", state: STATE.running, reason: "不再经营酒水", approvals: 1 },
  { by: "sales", state: STATE.rejected, reason: "长期不进货" },
  { by: "branch", state: STATE.running, reason: "重复建档" },
  { by: "region", state: STATE.running, reason: "连锁总部撤店" },
];

const disabled = outlets
  .filter(({ organizationId, isEnable }) => organizationId === "org0212" && isEnable === 1)
  .slice(-REQUESTS.length);
for (const [place, outlet] of disabled.entries()) settleDisabling(outlet, REQUESTS[place]!.state);

provide({
  bills: [
    {
      process: "terminal_disable_apply",
      name: "终端停用申请",
      table: "outlets",
      idField: "baseId",
      about: ({ name }) => `停用终端：${name}`,
      settle: settleDisabling,
      submitted: ({ id }) => {
        const place = disabled.findIndex((outlet) => outlet.id === id);
        const request = REQUESTS[place];
        const comment = `终端停用申请单发起，停用原因：${request?.reason}`;
        return request && { ...request, comment, busiBillParam: id, time: dayMs(-1 - place, 10) };
      },
    },
  ],
});

import type { SmokeEntries } from "../support/smoke";

const plannedTime = Date.now();
const scheduleId = "visit132";

export default {
  "pages/scheduleVisitList": { shows: "条记录" },
  "pages/schedulepatrollist": { account: "patrol", shows: "条记录" },
  "pages/scheduleDeptList": { account: "branch", shows: "条记录" },
  "pages/scheduleVisitAddDetail": { query: { scheduleId }, shows: "日常拜访" },
  "pages/scheduleVisitDetailMessage": { query: { scheduleId }, shows: "日常拜访" },
  "pages/activityVisitMessage": {
    query: { scheduleId: "visit134", sumInspectBaseId: "order111", plannedTime },
    shows: "铺货检查",
  },
  "pages/scheduleVisitClienteleAdd": {
    query: ({ customers: [dealer] }) => ({
      customerid: dealer!["id"],
      customerName: dealer!["name"],
      plannedTime,
    }),
    shows: "客诉处理",
  },
  "pages/referVisitCustomer": { query: { plannedTime } },
  "pages/scheduleVisitAdd": {
    query: (db) => {
      const { id, code, name, address, terminalGradeId, organizationId } = db.outlets[0]!;
      const terminal = { terminalId: id, terminalCode: code, terminalName: name, address, terminalGradeId };
      return { ...terminal, organizationId, plannedTime };
    },
  },
} satisfies SmokeEntries;

import type { SmokeEntries } from "../support/smoke";

const plannedTime = Date.now();

export default {
  "pages/referVisitCustomer": { query: { plannedTime } },
  "pages/scheduleVisitAdd": {
    query: (db) => {
      const { id, code, name, address, terminalGradeId, organizationId } = db.outlets[0]!;
      const terminal = { terminalId: id, terminalCode: code, terminalName: name, address, terminalGradeId };
      return { ...terminal, organizationId, plannedTime };
    },
  },
} satisfies SmokeEntries;

/** Agreements with terminals, and the requests to end or reject one. */

import { STATE } from "#standin/approvalFlow";
import { outlets } from "#standin/data/outlets";
import {
  type Call,
  detail,
  list,
  nextId,
  type Row,
  remove,
  save,
  service,
  type Tables,
} from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

const agreementOf = ({ scaleapplyId }: Row, tables: Tables) =>
  tables.agreements.find(({ id }) => id === scaleapplyId);

provide({
  services: [
    list("HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL", "agreements"),
    detail("HTTP_POS_GET_TERMINALSCALEAPPLYSDETAIL", "agreements"),
    save("HTTP_POS_GET_TERMINALSCALEAPPLYSADD", "agreements", { fresh: fresh("XY"), newestFirst: true }),
    remove("zeb-base/base/terminal-scaleapplys/delete", "agreements"),
    service("POST HTTP_POS_GET_TERMINALSCALEAPPLYS_CLEAR_PROCESSINSTANCE", clearWorkflow),
    service("POST HTTP_POS_STOPAPPLYS_SAVE", saveRequest),
    detail("reze-zeb-base-ext/base/terminal-stopapplys/app/get-detail", "agreementStops", {
      row: (stop, { tables }) => ({
        ...agreementOf(stop, tables),
        ...stop,
        auditStatus: String(stop["state"]),
      }),
    }),

    list("HTTP_POS_STORE_AGREE", "displayAgreements"),
    detail("HTTP_POS_STORE_AGREE_DETAIL", "displayAgreements"),
    save("HTTP_POS_STORE_AGREE", "displayAgreements", { fresh: fresh("CL"), newestFirst: true }),
    save("PUT HTTP_POS_STORE_AGREE", "displayAgreements"),
  ],
  bills: [
    {
      process: "terminal_degree_apply",
      name: "终端协议申请",
      table: "agreements",
      stateField: "auditStatus",
      about: ({ terminalname, newLevelname }) => `${terminalname}，申请等级：${newLevelname}`,
      settle(agreement, state, tables) {
        agreement["auditStatus"] = String(state);
        setEffect(agreement, state === STATE.passed ? IN_FORCE : "0", tables);
      },
      submitted: (agreement, index) =>
        index < 12
          ? { by: "sales", approvals: Number(index === 5), busiBillParam: contextOf(agreement) }
          : undefined,
    },
    {
      process: "terminal_stop_apply",
      name: "终端协议终止申请",
      table: "agreementStops",
      about: ({ terminalname, stopReason }) => `${terminalname}，终止原因：${stopReason}`,
      settle(stop, state, tables) {
        const effect = { [STATE.running]: "2", [STATE.passed]: ENDED }[state] ?? IN_FORCE;
        setEffect(agreementOf(stop, tables) ?? {}, effect, tables);
      },
      submitted: (stop) => ({
        by: "sales",
        busiBillParam: contextOf(stop, { originalBillcode: stop["scaleapplyId"] }),
      }),
    },
  ],
  tiles: [
    {
      id: "218",
      name: "陈列协议",
      icon: "icon-customer_requisition3",
      url: "pages/posdisplayadjustlist",
      sections: { salesman: "终端拜访" },
    },
  ],
});

function fresh(kind: string) {
  return ({ body, user, tables }: Call): Row => {
    const outlet = tables.outlets.find(({ id }) => id === body["terminalid"]);
    return {
      code: `${kind}${new Date().getFullYear()}${nextId("").slice(-5)}`,
      organizationId: outlet?.["organizationId"],
      terminalMarketId: outlet?.["cityMarketId"],
      detailAddr: outlet?.["address"],
      applicantName: user["person"].name,
    };
  };
}

function contextOf({ terminalid }: Row, more: Row = {}): string {
  const { canalTypeId, seniorTerminalTypeId, terminalGradeId } = outlets.find(({ id }) => id === terminalid)!;
  return btoa(
    JSON.stringify({
      chanalType: canalTypeId,
      seniorTerminalType: seniorTerminalTypeId,
      terminalGradeId,
      ...more,
    }),
  );
}

const IN_FORCE = "1";
const ENDED = "3";

/** A new agreement takes the place of the terminal's former one, and gives the terminal its grade. */
function setEffect(agreement: Row, effect: string, { agreements, outlets }: Tables): void {
  const outlet = outlets.find(({ id }) => id === agreement["terminalid"]);
  if (!outlet) return;
  const own = agreements.filter(({ terminalid }) => terminalid === outlet["id"]);
  if (effect === IN_FORCE) {
    for (const former of own.filter(({ effectiveStatus }) => effectiveStatus === IN_FORCE))
      mark(former, ENDED);
    const { newLevelid: terminalGradeId, newLevelname: terminalGradeName } = agreement;
    for (const one of [outlet, ...outlet["terminalBases"]])
      Object.assign(one, { terminalGradeId, terminalGradeName });
  }
  mark(agreement, effect);
  outlet["terminalScaleApplys"] = own;
}

const mark = (agreement: Row, effect: string): Row =>
  Object.assign(agreement, { ext17: effect, effectiveStatus: effect });

/** The resubmitted agreement takes the place of the old one. */
function clearWorkflow({ body, tables }: Call) {
  if (!tables.approvals.some(({ id }) => body["processInstanceIds"].includes(id)))
    return refuse("原审批流程不存在");
  tables.approvals = tables.approvals.filter(({ id }) => !body["processInstanceIds"].includes(id));
  tables.agreements = tables.agreements.filter(({ id }) => id !== body["scaleapplyId"]);
  return ok({ success: "1" });
}

function saveRequest({ body, tables }: Call) {
  const agreement = agreementOf(body, tables);
  if (!agreement) return refuse("协议不存在或已被删除");
  const id = nextId("stop");
  if (body["auditType"] === "2") {
    const request = {
      applyReject: body["applyReject"],
      rejectPerson: body["rejectPerson"],
      rejectTime: Date.now(),
    };
    Object.assign(agreement, request);
    return ok({ id, ...request });
  }
  const { terminalid, terminalname, code } = agreement;
  tables.agreementStops.push({
    id,
    terminalid,
    terminalname,
    code,
    scaleapplyId: agreement["id"],
    stopReason: body["stopReason"],
    state: STATE.free,
  });
  return ok({ ...body, id });
}

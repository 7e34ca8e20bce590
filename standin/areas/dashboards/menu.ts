/** The dashboards' tiles. The two units without other demo accounts get a manager each, with customers and outlets. */
import { account } from "#standin/data/accounts";
import { otherCustomers } from "#standin/data/customers";
import { otherOutlets } from "#standin/data/outlets";
import { provide } from "#standin/provide";

const TERMINALS = ["终端分析", "icon-workbench_customer1"];
const VISITS = ["拜访分析", "icon-workbench_visit"];
const EXECUTIONS = ["活动执行分析", "icon-workbench_dashboard"];

const DASHBOARDS = {
  mrvTerminalanalysis: TERMINALS,
  mrvVisitanalysis: VISITS,
  mrvExecutionAnalysis: EXECUTIONS,
  mrvInspection: ["巡查分析", "icon-workbench_patrol"],
  ksTerminalanalysis: TERMINALS,
  ksvisitanalysis: VISITS,
  ksExecutionAnalysis: EXECUTIONS,
  sdlTerminalAnalysis: TERMINALS,
  sdlVisitAnalysis: VISITS,
  sdlExecutionAnalysis: EXECUTIONS,
  sdlTerminalActiveAnalysis: ["终端活跃分析", "icon-workbench_sales"],
  sdlDisplayanalysis: ["陈列分析", "icon-workbench_goods"],
  sdlAtmosphereanalysis: ["氛围分析", "icon-workbench_photo"],
  sdlBottlecapanalysis: ["瓶盖分析", "icon-workbench_promotion"],
};

const UNIT_CODES = { mrv: "0212", sdl: "0215", ks: "0216" };

provide({
  rows: {
    accounts: [
      account("sundrel", "0215020", [{ role: "salesManager", area: UNIT_CODES.sdl }]),
      account("kestrin", "0216020", [{ role: "salesManager", area: UNIT_CODES.ks }]),
    ],
    customers: otherCustomers,
    outlets: otherOutlets,
  },
  tiles: Object.entries(DASHBOARDS).map(([page, [name = "", icon = ""]], index) => ({
    id: String(851 + index),
    name,
    icon,
    url: `pages/NewAnalysis/${page}`,
    // The app filters only this section and the first by business unit.
    sections: { manager: "其他" },
    organizationCode: Object.entries(UNIT_CODES).find(([unit]) => page.startsWith(unit))![1],
  })),
});

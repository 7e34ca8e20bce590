import type { SmokeEntries } from "../support/smoke";

const PAGES = {
  kestrin: "ksTerminalanalysis ksvisitanalysis ksExecutionAnalysis",
  region: "mrvTerminalanalysis mrvVisitanalysis mrvExecutionAnalysis mrvInspection",
  sundrel:
    "sdlTerminalAnalysis sdlVisitAnalysis sdlExecutionAnalysis sdlTerminalActiveAnalysis sdlDisplayanalysis sdlAtmosphereanalysis sdlBottlecapanalysis",
};

export default Object.fromEntries(
  Object.entries(PAGES).flatMap(([account, pages]) =>
    pages.split(" ").map((page) => [`pages/NewAnalysis/${page}`, { account, shows: "全部市场" }]),
  ),
) satisfies SmokeEntries;

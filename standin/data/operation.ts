/** The services' run-time state and platform-wide settings. */
type Row = Record<string, unknown>;

/** One for each login: token, tenantid, userId, cid. */
export const sessions: Row[] = [];

/** Codes sent by text message: userId, code. */
export const textCodes: Row[] = [];

export const broadcasts = [
  {
    id: "broadcast1",
    title: "系统公告",
    content: "本周六 22:00 至周日 6:00 系统升级，期间无法提交单据，请提前安排。",
    outhref: "",
  },
];

/** The newest version in the app store; raise it above the phone's own and the app offers the update. */
export const versions = [{ id: "version1", version: "1.0.0", forceUpgrade: "0", description: "", url: "" }];

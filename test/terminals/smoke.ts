import type { SmokeEntries } from "../support/smoke";

export default {
  "pages/posterminal": { query: { selfPid: "201" } },
  "pages/posterminaldetail": {
    query: (db) => ({ posId: db.outlets[0]!["id"], code: db.outlets[0]!["code"], selfPid: "201" }),
  },
  "pages/posterminaladd?isNew=true": { query: { selfPid: "216" }, shows: "团购联盟商" },
  "pages/posterminaledit": { query: (db) => ({ posDTO: db.outlets[0] }), shows: "编辑终端" },
  "pages/attachment": {
    query: {
      terminalStoreId: "store1",
      files: [
        {
          id: "group1",
          name: "营业执照",
          list: [{ id: "1", url: "/standin/picture/1/照", orginlName: "执照.jpg" }],
        },
      ],
    },
  },
  "pages/mapPath": {
    query: (db) => {
      const { latitude, longitude, name } = db.outlets[0]!;
      const terminal = { terminalLatitude: latitude, terminalLongitude: longitude, terminalName: name };
      return { ...terminal, latitude: latitude - 0.01, longitude };
    },
  },
} satisfies SmokeEntries;

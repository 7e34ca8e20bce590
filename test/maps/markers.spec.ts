/** The maps of nearby terminals and customers, and of a route. */
import { type App, expect, test } from "../support/app";
import { tapAbove } from "../support/steps";
import { lastQuery, moveTo, SQUARE, search, shownQuery } from "./steps";

const markers = (app: App) => app.shown.locator(".map-marker");
const card = (app: App) => app.shown.locator(".map-card");

test("nearby terminals: the filter sets the radius, a card leads to the visit plan", async ({ app }) => {
  await app.login("sales", "phone");
  Object.assign(app.server.db.outlets[0]!, SQUARE, { contictsPhone: "" });
  await app.openPage("pages/aroundcustomer");
  await expect(markers(app).first()).toBeAttached();
  expect(lastQuery(app, "HTTP_POS_AROUND")).toMatchObject({ search_distance: "0.5", search_type: "0" });

  app.server.answer("HTTP_POS_AROUND", { status: 500 });
  await app.button("筛选").tap();
  await tapAbove(app, "2km");
  await tapAbove(app, "完成");
  await expect(app.button("重新加载")).toBeVisible();
  await expect(markers(app)).toHaveCount(0);
  await app.button("重新加载").tap();
  await markers(app).first().dispatchEvent("click");
  const sent = lastQuery(app, "HTTP_POS_AROUND");
  expect(sent).toMatchObject({ search_distance: "2", "search_EQ_terminalBases.isEnable": "1" });
  expect(sent).not.toHaveProperty(["search_IN_canalType.id"]);

  await app.button("电话").tap();
  await expect(app.toast).toHaveText("没有电话号码");
  await app.button("拜访").tap();
  await app.expectPage("pages/scheduleVisitAdd");
  const { id, code, name, address, terminalGradeId } = app.server.db.outlets[0]!;
  expect(await shownQuery(app)).toEqual({
    ...{ terminalId: id, terminalCode: code, terminalName: name, address, terminalGradeId },
    organizationId: "org0212",
  });
});

test("the customer map gives way to the panel and to other pages, and comes back", async ({ app }) => {
  await app.login("sales", "phone");
  const { person } = app.server.db.accounts.find((account) => Object.values(account).includes("sales"))!;
  const customer = Object.assign(app.server.db.customers[0]!, SQUARE, {
    name: "泉城总经销",
    ownerId: person.id,
  });
  await app.openPage("pages/customerMap");
  const nativeMap = app.page.locator(".phone-map");
  await expect(markers(app).first()).toBeAttached();
  expect(lastQuery(app, "HTTP_CUTOMER_NEAR_MAP")).toEqual({
    ...{ search_longitude: String(SQUARE.longitude), search_latitude: String(SQUARE.latitude) },
    ...{ search_distance: "1", search_type: "0", "search_EQ_channelType.id": "", userid: person.userId },
  });

  await app.button("筛选").tap();
  await expect(nativeMap).toBeHidden();
  await app.page.getByLabel("自定义距离（千米）").fill("2");
  for (const name of ["10km", "我负责的", "其他人负责的"]) await tapAbove(app, name);
  await tapAbove(app, "完成");
  await expect.poll(() => markers(app).count()).toBeGreaterThan(20);
  expect(lastQuery(app, "HTTP_CUTOMER_NEAR_MAP")).toMatchObject({
    search_distance: "10",
    search_type: "0,1",
  });

  await app.button("请输入客户名称").tap();
  await search(app, "泉城总");
  await expect(markers(app)).toHaveCount(1);
  await markers(app).tap();
  await expect(markers(app).locator("img")).toHaveAttribute("src", "img/jingxiaobig.png");
  await app.button("到这去").tap();
  await expect(app.page.locator(".phone-toast")).toContainText(customer.name);
  await app.button("拜访").tap();
  await expect(app.shown).toContainText(customer.name);
  await app.expectPage("pages/scheduleVisitAdd");
  await expect(nativeMap).toHaveAttribute("hidden");
  await app.page.evaluate("__app.goBack()");
  await expect(nativeMap).toBeVisible();
  await expect(card(app)).toContainText(customer.name);

  await app.openPage("pages/mapSearchSub");
  await search(app, "");
  await expect.poll(() => markers(app).count()).toBeGreaterThan(20);
  await app.button("返回").tap();
  await expect.poll(() => app.page.evaluate("__phone.maps.size")).toBe(0);
});

test("a route is drawn without a fix, past a stop that has no position", async ({ app }) => {
  await app.login("sales", "phone");
  await moveTo(app);
  await app.openPage("pages/lineAroundcustomer", {
    line: [SQUARE, {}, { longitude: 117.03, latitude: 36.67 }],
  });
  await expect(app.toast).toHaveText("绘制拜访路线完成");
  await expect(markers(app)).toHaveText(["1", "3"]);
});

test("a crowd of terminals is painted on a canvas, and each can still be tapped", async ({ app, page }) => {
  await app.login("sales", "phone");
  await moveTo(app, SQUARE);
  const east = (index: number) => SQUARE.longitude + 0.002 + index * 0.00001;
  app.server.db.outlets = [
    { id: "here", name: "广场便利店", ...SQUARE },
    ...Array.from({ length: 100 }, (_, index) => ({
      id: index,
      name: "东街店",
      ...SQUARE,
      longitude: east(index),
    })),
  ];
  await app.openPage("pages/aroundcustomer");
  await expect(app.shown).toContainText("附近 101 家");
  await expect(markers(app)).toHaveCount(0);
  const hasInk = (tiles: HTMLCanvasElement[]) =>
    tiles.some((tile) =>
      tile.getContext("2d")!.getImageData(0, 0, tile.width, tile.height).data.some(Boolean),
    );
  await expect.poll(() => app.shown.locator(".map-crowd canvas").evaluateAll(hasInk)).toBe(true);

  const map = app.shown.locator(".map");
  const { width, height } = (await map.boundingBox())!;
  await map.tap({ position: { x: width / 2, y: height / 2 - 18 } });
  await expect(card(app)).toContainText("广场便利店");
  await expect(page.locator(".map-marker-chosen")).toHaveText("广场便利店");
  await map.tap({ position: { x: 40, y: 40 } });
  await expect(card(app)).toHaveCount(0);
  await expect(markers(app)).toHaveCount(0);
});

/** Customer transfers: the list, the form and its customer picker. */
import { onPhone } from "../session/simulatedPhone";
import { type App, expect, test } from "../support/app";

const tap = (app: App, name: string | RegExp) => app.shown.getByRole("button", { name }).tap();
const FREE_BILL = "transfer103";

async function openNew(app: App): Promise<void> {
  await app.login("sales", "phone");
  await tap(app, "客户移交");
  await tap(app, "新增移交单");
  await app.expectPage("pages/clientTransferAdd");
}

async function pickReceiver(app: App): Promise<void> {
  await tap(app, "接收人");
  await app.expectPage("corpPages/newAgentOptions");
  await app.shown.locator(".row-tap[role=button]").nth(1).tap();
  await app.expectPage("pages/clientTransferAdd");
}

/** Flips the ticks of these rows and confirms. */
async function pickCustomers(app: App, ...places: number[]): Promise<void> {
  await tap(app, "移交客户");
  await app.expectPage("pages/selectCustomer");
  for (const place of places) await app.shown.locator(".row-tap[role=button]").nth(place).tap();
  await tap(app, "确定");
}

async function addPhoto(app: App): Promise<void> {
  await tap(app, "拍照");
  await app.page.getByRole("button", { name: "从相册选择" }).tap();
  await expect(app.shown.getByAltText("照片")).toBeVisible();
}

test("a new transfer is checked, saved, submitted, and waits in the manager's inbox", async ({ app }) => {
  await openNew(app);
  const me = app.server.db.accounts.find(({ login }) => login === "sales")!["person"];
  await expect(app.shown).toContainText(`移交人${me.name}`);
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("接收人不能为空!");
  await pickReceiver(app);
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("移交客户不能为空!");
  await pickCustomers(app);
  await expect(app.toast).toHaveText("请选择需要移交的客户");
  await app.shown.getByRole("checkbox", { name: "全选" }).tap();
  await tap(app, "确定");
  await app.shown.getByLabel("备注").fill("轮岗交接");
  await addPhoto(app);

  app.server.answer("POST HTTP_CUSTOMER_TRANSFER_ADD", { reply: { status: 500, message: "客户已在移交中" } });
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("客户已在移交中");
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([]);
  await app.shown.getByRole("button", { name: "保存并提交" }).dblclick();
  await expect(app.toast).toHaveText("提交成功");
  await expect(app.shown.locator(".row").first()).toContainText(/审批中\s*轮岗交接/);

  const saves = app.sent("POST HTTP_CUSTOMER_TRANSFER_ADD");
  const bill = app.server.db.transfers.at(-1)!;
  const path = bill["attachments"][0].attachmentUrl;
  expect(saves).toHaveLength(2);
  expect(saves[1]).toMatchObject({
    state: 0,
    custtransfer: "",
    personTrsId: me.id,
    personAccId: app.server.db.persons.find(({ name }) => name === bill["personAcc"])!["id"],
    remark: "轮岗交接",
  });
  expect(saves[1]!["custtransferCusts"][0]).toMatchObject({
    customerId: expect.stringMatching(/^customer/),
    persistStatus: "new",
  });
  expect(saves[1]!["outDate"]).toBe(await app.page.evaluate(() => new Date().toLocaleDateString("sv")));
  expect(saves[1]!["attachments"]).toEqual([{ attachmentUrl: path, fileName: path, type: "jpg" }]);
  expect(app.sent("HTTP_APPROVE_TASKSTART")).toEqual([
    {
      processDefinitionkey: "cust_transfer",
      comment: "客户移交申请单发起",
      bussinessNo: bill["id"],
      bussinessBillNo: bill["code"],
    },
  ]);

  await app.login("branch");
  await app.openPage("pages/examineSubmit");
  await app.shown
    .getByText(`移交 ${bill["custtransferCusts"].length} 家客户给${bill["personAcc"]}`)
    .first()
    .tap();
  await expect(app.shown.getByText("轮岗交接")).toBeVisible();
  await expect(app.shown.locator(".fact", { hasText: "接收人" })).toContainText(bill["personAcc"]);
});

test("a refused start leaves the stored bill free, in the list", async ({ app }) => {
  await openNew(app);
  await pickReceiver(app);
  await pickCustomers(app, 0);
  await app.shown.getByLabel("备注").fill("轮岗交接");
  app.server.answer("HTTP_APPROVE_TASKSTART", { reply: { success: "0", msg: "流程未配置" } });
  await tap(app, "保存并提交");
  await expect(app.shown.locator(".row").first()).toContainText(/自由\s*轮岗交接/);
  await expect(app.toast).toHaveText("流程未配置");
});

test("an edit keeps the stored date, hides removed customers but sends them, and can be cancelled", async ({
  app,
}) => {
  const { transfers, customers } = app.server.db;
  const bill = transfers.find(({ id }) => id === FREE_BILL)!;
  const [first, second] = customers.filter(({ ownerId }) => ownerId === bill["personTrsId"]);
  const unlisted = { id: "R2", customerId: "far", customerName: "末页客户" };
  bill["custtransferCusts"] = [
    { id: "R1", customerId: first!["id"], customerName: first!["name"] },
    unlisted,
  ];
  const { outDate, remark } = bill;
  bill["outDate"] = new Date(`${outDate} 00:00`).getTime();
  const edit = async () => {
    await app.shown.locator(".topbar-right button").tap();
    await app.page.getByRole("button", { name: "编辑" }).tap();
    await app.expectPage("pages/clientTransferAdd");
  };
  await app.login("sales", "phone");
  await app.openPage(`pages/clientTransferMessage?customerId=${FREE_BILL}`);
  await edit();
  await app.shown.getByLabel("备注").fill("不要了");
  await onPhone(app.page, "pressBack");
  await expect(app.page.getByRole("alertdialog")).toContainText(/是否取消？\s*请谨慎操作/);
  await app.page.getByRole("button", { name: "确定" }).tap();
  await app.expectPage("pages/clientTransferMessage");

  await edit();
  await pickCustomers(app, 0, 1);
  await app.expectPage("pages/clientTransferAdd");
  await expect(app.shown.locator(".row-title")).toHaveText([second!["name"], "末页客户"]);
  await addPhoto(app);
  await tap(app, "保存并提交");
  await app.expectPage("pages/clientTransferMessage");
  await expect(app.shown.getByText(second!["name"])).toBeVisible();
  expect(app.sent("PUT HTTP_CUSTOMER_TRANSFER_MODIFY")).toMatchObject([
    {
      id: FREE_BILL,
      outDate,
      remark,
      attachments: [{ objId: FREE_BILL }],
      custtransferCusts: [
        { id: "R1", persistStatus: "fdel" },
        { customerId: second!["id"], persistStatus: "new" },
        unlisted,
      ],
    },
  ]);
});

test("after a lost answer each customer keeps his own row, and a lost start counts if the bill is in approval", async ({
  app,
}) => {
  const { transfers, customers } = app.server.db;
  const bill = transfers.find(({ id }) => id === FREE_BILL)!;
  const [first, second, third] = customers.filter(({ ownerId }) => ownerId === bill["personTrsId"]);
  bill["custtransferCusts"] = [
    { id: "R1", customerId: first!["id"], customerName: first!["name"] },
    { id: "R2", customerId: second!["id"], customerName: second!["name"] },
  ];
  await app.login("sales", "phone");
  await app.openPage(`pages/clientTransferMessage?customerId=${FREE_BILL}`);
  await tap(app, "更多操作");
  await app.page.getByRole("button", { name: "编辑" }).tap();
  await pickCustomers(app, 1, 2);
  await app.expectPage("pages/clientTransferAdd");
  app.server.answer("PUT HTTP_CUSTOMER_TRANSFER_MODIFY", "lost");
  await tap(app, "保存并提交");
  await expect(app.toast).toBeVisible();
  const { id } = bill["custtransferCusts"][1];
  await pickCustomers(app, 1, 2);
  await app.expectPage("pages/clientTransferAdd");
  app.server.answer("HTTP_APPROVE_TASKSTART", "lost");
  await tap(app, "保存并提交");
  await expect(app.toast).toHaveText("提交成功");
  await app.expectPage("pages/clientTransferMessage");
  const rows = app.lastRequest("PUT HTTP_CUSTOMER_TRANSFER_MODIFY").body["custtransferCusts"];
  expect(rows).toMatchObject([
    { id: "R1", persistStatus: "nrm" },
    { customerId: second!["id"], persistStatus: "new" },
    { id, customerId: third!["id"], persistStatus: "fdel" },
  ]);
  expect(rows[1]).not.toHaveProperty("id");
});

test("after a lost answer, a new transfer is sent again only if the user wants it", async ({ app }) => {
  const { transfers } = app.server.db;
  const before = transfers.length;
  const question = app.page.getByRole("alertdialog");
  await openNew(app);
  await pickReceiver(app);
  await pickCustomers(app, 0);
  app.server.answer("POST HTTP_CUSTOMER_TRANSFER_ADD", "lost");
  await tap(app, "保存并提交");
  await expect(app.toast).toContainText("断网");
  await app.shown.getByLabel("备注").fill("轮岗交接");
  await tap(app, "保存并提交");
  await expect(question).toContainText("上次保存没有收到回复，可能已经保存成功。再次保存可能会重复。");
  await question.getByRole("button", { name: "取消" }).tap();
  await app.idle();
  expect(transfers).toHaveLength(before + 1);
  await expect(app.shown.getByLabel("备注")).toHaveValue("轮岗交接");
  await tap(app, "保存并提交");
  await question.getByRole("button", { name: "仍要保存" }).tap();
  await expect(app.toast).toHaveText("提交成功");
  expect(transfers.slice(before)).toMatchObject([
    { state: 0, remark: "" },
    { state: 1, remark: "轮岗交接" },
  ]);
});

test("in single-select mode the picker answers at the first tap", async ({ app }) => {
  await openNew(app);
  await app.openPage("pages/selectCustomer?selectMultip=false");
  await expect(app.shown.locator(".row-tap[role=button]").first()).toBeVisible();
  await expect(app.shown.locator(".bottom-bar")).toHaveCount(0);
  await app.shown.locator(".row-tap[role=button]").first().tap();
  await app.expectPage("pages/clientTransferAdd");
});

test("the list's filter asks for a state on any day", async ({ app }) => {
  await app.login("sales");
  await tap(app, "客户移交");
  await expect(app.shown.locator(".row-title")).toHaveCount(8);
  expect(app.server.requestsTo("GET HTTP_CUSTOMER_TRANSFER_LIST")[0]!.query).toEqual({
    page: "0",
    size: "15",
  });
  await tap(app, "筛选");
  await app.page.getByRole("button", { name: "自由", exact: true }).tap();
  await app.page.getByRole("button", { name: "完成" }).tap();
  await expect(app.shown.locator(".row-after")).toHaveText(["自由"]);
  expect(app.sent("HTTP_CUSTOMER_TRANSFER_FILTER")).toContainEqual({
    page: 0,
    size: 15,
    state: "0",
    personTrsIds: "",
    personAccIds: "",
    startDate: null,
    endDate: null,
  });
});

test("the search results and the list beneath show an edited bill's new state", async ({ app }) => {
  app.server.db.transfers.find(({ id }) => id === FREE_BILL)!["remark"] = "待改";
  const row = app.rows.filter({ hasText: "待改" });
  await app.login("sales", "phone");
  await tap(app, "客户移交");
  await tap(app, "搜索备注");
  await app.shown.getByRole("searchbox").fill("待改");
  await app.shown.getByRole("searchbox").press("Enter");
  await row.tap();
  await tap(app, "更多操作");
  await app.page.getByRole("button", { name: "编辑" }).tap();
  await tap(app, "保存并提交");
  await expect(app.shown).toContainText("审批中");
  for (const beneath of ["pages/clienteleSearch", "pages/clientTransferApply"]) {
    await tap(app, "返回");
    await app.expectPage(beneath);
    await expect(row).toContainText("审批中");
  }
  await onPhone(app.page, "pressBack");
  await app.expectPage("pages/home");
});

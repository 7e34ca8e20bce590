/** The rows of the terminal form that classify a terminal, and those about its papers. */
import { shownFiles } from "#areas/terminals/attachment";
import type { TerminalDraft } from "#areas/terminals/form/draft";
import { isCreditCodeTaken, type Terminal } from "#areas/terminals/terminal";
import { contentOf, rowsOf } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import type { PickerForm, Rows, Section } from "#blocks/pickerForm/pickerForm";
import { terminalTypes } from "#core/baseData";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";
import { isMissing } from "#core/texts";
import { confirm, toast } from "#screen/dialogs";

type Form = PickerForm<Terminal>;

const option =
  (type: string, id: Maybe<string>, filterData: Maybe<string> = "") =>
  () =>
    pick("corpPages/newAgentOptions", {
      type,
      filterData: filterData ?? "",
      selectValue: { id },
      mulit: false,
    });

export function kindRows(row: Rows<Terminal>, form: Form, draft: TerminalDraft): Section["rows"] {
  const { record } = form;
  return [
    row.picker("canalTypeId", "渠道类型", {
      required: true,
      name: "canalTypeName",
      readOnly: draft.isLocked("channel"),
      pick: option("canalTypeId", record.canalTypeId),
      onPick(channel) {
        record.terminalGradeId = channel["terminalGradeId"] as Maybe<string>;
      },
      onChange: () =>
        form.lookup(["seniorTerminalTypeId", "seniorTerminalTypeName"], () => onlyType(record.canalTypeId)),
    }),
    row.picker("seniorTerminalTypeId", "终端类型", {
      required: true,
      name: "seniorTerminalTypeName",
      blocked: !record.canalTypeId && "请先选择渠道类型!",
      pick: option("seniorTerminalTypeId", record.seniorTerminalTypeId, record.canalTypeId),
    }),
    row.text("contictsPerson", "终端联系人", { required: true }),
    row.text("contictsPhone", "联系电话", { required: true, keyboard: "tel" }),
    row.picker("cityMarketId", "城市单元", {
      required: true,
      name: "cityMarketName",
      pick: option("cityMarketId", record.cityMarketId),
    }),
  ];
}

/** The terminal type of a channel that has only one, which leaves nothing to choose. */
async function onlyType(canalTypeId: Maybe<string>) {
  const [only, ...others] = contentOf(await terminalTypes({ "search_EQ_canalType.id": canalTypeId }));
  return others.length ? undefined : { seniorTerminalTypeId: only?.id, seniorTerminalTypeName: only?.name };
}

export function moreRows(row: Rows<Terminal>, form: Form, draft: TerminalDraft): Section["rows"] {
  const { record } = form;
  const groups = rowsOf(record.terminalAttachGroupDtos);
  const fileCount = groups.reduce(
    (sum, group) => sum + (group.list ? shownFiles(group).length : Number(group.attachmentCount ?? 0)),
    0,
  );
  return [
    row.picker("secondaryTerminalTypeId", "二级终端类型", {
      name: "secondaryTerminalTypeName",
      pick: option("secondaryTerminalTypeId", record.secondaryTerminalTypeId),
    }),
    row.picker("parentId", "上级连锁机构", {
      name: "parentName",
      pick: option("parentId", record.parentId, "parentId"),
      onPick: ({ code }) => Object.assign(record, { parentCode: code }),
    }),
    row.text("businessName", "工商名称", {
      button: { icon: "search", label: "查询工商信息", onClick: () => lookUpBusiness(form) },
    }),
    row.text("socioCreditCode", "社会信用代码", { onChange: () => warnOfTakenCode(record) }),
    row.picker("terminalAttachGroupDtos", "附件", {
      text: `(${fileCount})`,
      pick: () => pick("pages/attachment", { files: groups, terminalStoreId: draft.posDTO?.id ?? undefined }),
      value: ({ files }) => files,
    }),
    row.textarea("remark", "备注"),
  ];
}

async function lookUpBusiness(form: Form): Promise<void> {
  const name = form.record.businessName ?? "";
  if (isMissing(name)) return void toast("请输入正确的客户信息", "error");
  const answer = await pick("pages/clienteNameDetail", { name });
  if (!answer?.params) return;
  await form.fill(async () => {
    const company = await get<{ corpname: string; creditcode: string }>(
      "HTTP_CUSTOMERS_CERTIFIEDBYID",
      { companyid: answer.params },
      { showPreloader: true },
    );
    return company && { businessName: company.corpname, socioCreditCode: company.creditcode };
  });
}

/** Only a warning: branches of one company share its code. */
async function warnOfTakenCode(record: Terminal): Promise<void> {
  const code = record.socioCreditCode;
  if (!code) return;
  const isTaken = await isCreditCodeTaken(code).catch((failure) => {
    // Every keystroke asks, so a poor network must not raise a toast each time.
    if (failure.text) throw failure;
  });
  if (isTaken && record.socioCreditCode === code) confirm("社会信用代码重复，请仔细检查、避免错误！");
}

/** Agreements by which a terminal of a chain shows goods. They are stored at once, without an approval. */
import type { Agreement, AgreementItem } from "#areas/agreements/agreement";
import { listService, rowsOf } from "#blocks/list/source";
import { toDate } from "#core/dates";
import { isOff, isOn, type Maybe, type Nullable } from "#core/nullable";
import { getRecord, post, put } from "#core/service";

export type DisplayAgreement = Pick<
  Agreement,
  | "id"
  | "code"
  | "terminalid"
  | "terminalcode"
  | "terminalname"
  | "detailAddr"
  | "customerId"
  | "customerCode"
  | "customerName"
  | "protocolBegindate"
  | "protocolEnddate"
  | "organizationId"
> &
  Nullable<{
    parentId: string;
    parentCode: string;
    parentName: string;
    /** "1" paid, "0" not. */
    isPayfee: string | number;
    terminalMarketId: string;
    terminalMarketCode: string;
    terminalMarketName: string;
    organizationCode: string;
    organizationName: string;
    storeAgreeItems: AgreementItem[];
  }>;

/** The agreement in its form: days as "yyyy-MM-dd", and the rows apart from the stored ones. */
export type DisplayAgreementFields = DisplayAgreement & {
  firstDay: string;
  lastDay: string;
  items: AgreementItem[];
};

export const PAY_OPTIONS = [
  { value: "1", text: "是" },
  { value: "0", text: "否" },
];

export const listDisplayAgreements = listService<DisplayAgreement>("HTTP_POS_STORE_AGREE");

export async function getDisplayAgreement(id?: string | null): Promise<DisplayAgreement> {
  const agreement = await getRecord<DisplayAgreement>("HTTP_POS_STORE_AGREE_DETAIL", { id });
  const { isPayfee } = agreement;
  return { ...agreement, isPayfee: isOn(isPayfee) ? "1" : isOff(isPayfee) ? "0" : isPayfee };
}

export const createDisplayAgreement = (agreement: DisplayAgreement): Promise<unknown> =>
  post("HTTP_POS_STORE_AGREE", agreement, { adds: true });

export const updateDisplayAgreement = (agreement: DisplayAgreement): Promise<Maybe<DisplayAgreement>> =>
  put<DisplayAgreement>("HTTP_POS_STORE_AGREE", agreement);

/** Every check that fails, not only the first. */
export function displayProblems({ firstDay, lastDay, isPayfee, items }: DisplayAgreementFields): string[] {
  const ofRow = ({ itemid, displayNum }: AgreementItem, index: number) =>
    !itemid
      ? `第${index + 1}行协议品项不能为空`
      : String(displayNum ?? "") === "" && `第${index + 1}行陈列面不能为空`;
  return [
    !firstDay && "协议开始日期不能为空",
    !lastDay && "协议结束日期不能为空",
    !PAY_OPTIONS.some(({ value }) => value === String(isPayfee)) && "是否付费陈列必填",
    ...items.map(ofRow),
  ].filter((problem) => problem !== false);
}

/** The service replaces rows, it doesn't update them. */
export function displayBody({
  firstDay,
  lastDay,
  items,
  ...agreement
}: DisplayAgreementFields): DisplayAgreement {
  const removed = rowsOf(agreement.storeAgreeItems).map((row) => ({ ...row, persistStatus: "fdel" }));
  const entered = items.map(({ itemid, itemcode, itemname, displayNum }) => ({
    id: "",
    itemid,
    itemcode,
    itemname,
    displayNum: String(displayNum),
    persistStatus: "new",
  }));
  return {
    ...agreement,
    protocolBegindate: toDate(firstDay).getTime(),
    protocolEnddate: toDate(lastDay).getTime() + 86_399_999,
    storeAgreeItems: [...removed, ...entered],
  };
}

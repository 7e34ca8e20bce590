/** The rows and lookups that the forms of applications and summaries share. */
import { type Activity, type DateField, VISIT_OPTIONS, type VisitOption } from "#areas/activities/activity";
import { getFeePerPerson, type StandardKey, sponsorLimit } from "#areas/activities/basicInfo/standards";
import { pick } from "#blocks/optionPicker/pick";
import type { RowSettings } from "#blocks/pickerForm/field";
import type { PickerForm, Row, Rows, Section } from "#blocks/pickerForm/pickerForm";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import { toDate } from "#core/dates";
import { isOn } from "#core/nullable";
import { isDecimal } from "#core/numbers";
import { asText } from "#core/texts";
import { currentOrganization, person, userMarketArea } from "#core/user";
import { fieldsOf } from "#core/utils";
import { toast } from "#screen/dialogs";
import { yuan } from "#screen/helpers/amounts";
import { standdatefmt } from "#screen/helpers/dates";

type Settings = RowSettings<Activity>;

const PLACE_TYPES = { "search_EQ_custDoc.code": "placeType", search_EQ_isEnable: 1 };

/** Records whose attendance field was emptied because the typed text was no whole number. They can't be saved. */
const withoutCount = new WeakSet<Activity>();

export class BasicInfoRows {
  constructor(
    private readonly row: Rows<Activity>,
    private readonly record: Activity,
  ) {}

  /** A picked day is stored as its local midnight; an untouched one stays as it came. */
  day(field: DateField, label: string, settings?: Settings): Row {
    const get = () => standdatefmt(this.record[field]);
    const set = (day: string) => Object.assign(this.record, { [field]: toDate(day).getTime() });
    return this.row.date({ get, set }, label, settings);
  }

  policy(): Row[] {
    const { row, record } = this;
    const name = record.merPolicyId && (record.merPolicyName || record.merPolicyTopic);
    return [
      row.readOnly("活动政策", name, { hint: name ? "" : "由开始日期决定" }),
      row.readOnly("活动主题", record.merTopic),
      row.readOnly("活动目标", record.merTarget),
    ];
  }

  placeType(settings: Settings): Row {
    return this.row.picker("placeTypeId", "地点类型", {
      ...settings,
      name: "placeTypeName",
      pick: () =>
        pick("corpPages/newAgentGoodOptions", {
          type: "custdoc",
          mtitle: "地点类型",
          searchParams: PLACE_TYPES,
        }),
      onPick: ({ code }) => Object.assign(this.record, { placeTypeCode: code }),
    });
  }

  /**
   * `whole` turns a typed number into a count. If it answers null, the field is emptied and the form refuses to save.
   * `emptied` is what the field holds after the user has emptied it.
   */
  attendance(label: string, whole: (typed: number) => number | null, emptied: "" | "0" = ""): Row {
    const { record } = this;
    const problem = `${label}必须是整数`;
    const set = (text: string) => {
      withoutCount.delete(record);
      record.estimateAttendCount = leadingNumber(text);
      // Without a fee there is nothing to work the limit out from.
      if (leadingNumber(record.feePerPerson)) record.sponsorLimit = sponsorLimit(record);
    };
    const read = (text: string) => {
      if (!text) return emptied;
      return asText(isDecimal(text) ? whole(Number(text)) : null);
    };
    const onCommit = (typed: string) => {
      if (!typed || read(typed)) return;
      withoutCount.add(record);
      void toast(problem, "tips");
    };
    return this.row.number({ get: () => record.estimateAttendCount, set }, label, {
      read,
      onCommit,
      error: withoutCount.has(record) && problem,
      unit: "人",
    });
  }

  sponsorship(): Row[] {
    const { row, record } = this;
    return [
      row.readOnly("人均标准", yuan(record.feePerPerson)),
      row.readOnly("赞助额度", yuan(record.sponsorLimit)),
    ];
  }

  tracking(settings?: Settings): Section {
    return {
      title: "销量跟踪",
      rows: [
        this.day("trackBeginDate", "跟踪开始日期", settings),
        this.day("trackEndDate", "跟踪结束日期", settings),
      ],
    };
  }

  visit(): Section {
    const { row } = this;
    const options = Object.entries(VISIT_OPTIONS).map(([field, label]) =>
      row.switch(field as VisitOption, label, { values: ["1", "0"] }),
    );
    return {
      title: "参观安排",
      rows: [
        ...options,
        row.text("trainContent", "培训内容"),
        row.text("minority", "少数民族"),
        row.number("photoDemand", "合影数量", { decimals: 0, unit: "张" }),
        row.text("cateringDemand", "餐饮需求"),
        row.text("accommodationDemand", "住宿需求"),
        row.text("conferenceDemand", "会议需求"),
      ],
    };
  }
}

const STANDARD = ["feePerPerson", "sponsorLimit"] as const;

/**
 * Looks up the fee per person. Without a policy or a place type, fee and limit are just emptied. If policy, place type
 * and customer are those of the `stored` application, its fee and limit stay, if it has any: looking them up takes the
 * customer's market, which is unknown until the user picks a customer.
 */
export function lookUpStandard(
  form: PickerForm<Activity>,
  key: Omit<StandardKey, "placeTypeId">,
  stored?: Activity,
): void {
  const { record } = form;
  const { placeTypeId } = record;
  const isAsked = Boolean(key.policyBaseId && placeTypeId);
  const isAsStored = (["merPolicyId", "placeTypeId", "masterCustomerId"] as const).every(
    (field) => String(record[field]) === String(stored?.[field]),
  );
  const hasStandard = STANDARD.some((name) => Number(stored?.[name]));
  const load = async () => {
    if (!isAsked) return {};
    if (stored && hasStandard && isAsStored) return fieldsOf(stored, STANDARD);
    return { feePerPerson: await getFeePerPerson({ ...key, placeTypeId }) };
  };
  form.lookup([...STANDARD], load, () => {
    record.sponsorLimit = sponsorLimit(record) ?? record.sponsorLimit;
    if (isAsked && !record.feePerPerson) void toast("所选地点类型和活动政策不存在对应的赞助标准", "tips");
  });
}

export function warnWithoutPolicy({ merPolicyId }: Activity): void {
  if (!merPolicyId) void toast("所选日期不存在对应的活动政策", "tips");
}

/** Whoever saves a record becomes its applicant, with their market and organisation. */
export function applicantFields(): Activity {
  const [market, organization] = [userMarketArea(), currentOrganization()];
  return {
    applyStaffId: person().id,
    saleMarketId: market.id ?? "",
    saleMarketCode: market.code ?? "",
    saleMarketName: market.name ?? "",
    saleOrganizationId: organization.organizationId,
    saleOrganizationCode: organization.organizationCode,
    saleOrganizationName: organization.organizationName,
  };
}

/** An untouched switch is sent as "0". */
export const visitOptions = (record: Activity): Activity =>
  Object.fromEntries(
    Object.keys(VISIT_OPTIONS).map((field) => [field, isOn(record[field as VisitOption]) ? "1" : "0"]),
  );

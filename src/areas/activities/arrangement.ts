/** What an activity arranges for its guests: conferences, accommodation, catering and group photos, and what was used. */
import { rowsOf } from "#blocks/list/source";
import type { Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { type Endpoint, get, post } from "#core/service";

interface Common {
  id: string;
  /** The meeting room, the building or the restaurant. */
  place: string;
  price: Numeric;
  /** The arranged quantity. */
  provisionNum: Numeric;
  actualNum: Numeric;
  /** `actualNum` × `price`. */
  actualFee: Numeric;
  /** The summary that the actual figures belong to. */
  sumId: string;
  persistStatus: string;
}

type SumConference = Nullable<Common & { conferenceHotelName: string }>;
type SumAccommodation = Nullable<Common & { accomCompanyName: string; roomTypeName: string }>;
type SumCatering = Nullable<
  Common & {
    cateringCompanyName: string;
    cateringFormName: string;
    customerTypeName: string;
    cateringTypeName: string;
    remark: string;
    /** The estimated fee. */
    totalFee: Numeric;
    applyId: string;
  }
>;

type SumPhoto = Nullable<{
  photoCompanyName: string;
  photoSize: string;
  photoMaterial: string;
  quantity: Numeric;
  /** The row's position; the save service expects it. */
  d: number;
}>;

/** A row of any kind; the other kinds' fields are absent. */
export type Arrangement = SumConference & SumAccommodation & SumCatering & SumPhoto;

/** How the kinds differ. */
export interface ArrangementKind {
  name: string;
  list: Endpoint;
  save: Endpoint;
  detailPage: `pages/mkma/activity${PageStem}Detail` | "pages/mkma/activityPhotoList";
  editPage: `pages/mkma/activity${PageStem | "Photo"}Edit`;
  /** The key of the rows in the edit page's query. */
  rowsKey: "meetingData" | "quarterData" | "restaurantData" | "photoData";
  provider: "conferenceHotelName" | "accomCompanyName" | "cateringCompanyName" | "photoCompanyName";
  figures: Figures;
  /** The kind's descriptive fields, by their labels. */
  facts: Record<string, keyof Arrangement>;
}
type PageStem = "Meeting" | "Quarter" | "Restaurant";

/** The fields that hold what was really used, and its fee. */
export interface Figures {
  quantity: "actualNum" | "quantity";
  amount: "actualFee" | "totalFee";
}
export const ACTUAL: Figures = { quantity: "actualNum", amount: "actualFee" };

export const CONFERENCE: ArrangementKind = {
  name: "会议",
  list: "HTTP_ACT_SUM_CONFERENCES",
  save: "HTTP_ACT_CONFERENCESAVE",
  detailPage: "pages/mkma/activityMeetingDetail",
  editPage: "pages/mkma/activityMeetingEdit",
  rowsKey: "meetingData",
  provider: "conferenceHotelName",
  figures: ACTUAL,
  facts: { 会议地点: "place" },
};

export const ACCOMMODATION: ArrangementKind = {
  name: "住宿",
  list: "HTTP_ACT_SUM_ACCOMMODATIONS",
  save: "HTTP_ACT_ACCOMMODATIONSAVE",
  detailPage: "pages/mkma/activityQuarterDetail",
  editPage: "pages/mkma/activityQuarterEdit",
  rowsKey: "quarterData",
  provider: "accomCompanyName",
  figures: ACTUAL,
  facts: { 住宿地点: "place", 房型: "roomTypeName" },
};

export const CATERING: ArrangementKind = {
  name: "餐饮",
  list: "HTTP_ACT_SUM_CATERINGS",
  save: "HTTP_ACT_CATERINGSAVE",
  detailPage: "pages/mkma/activityRestaurantDetail",
  editPage: "pages/mkma/activityRestaurantEdit",
  rowsKey: "restaurantData",
  provider: "cateringCompanyName",
  figures: ACTUAL,
  facts: {
    用餐地点: "place",
    餐饮类型: "cateringTypeName",
    用餐形式: "cateringFormName",
    客户类型: "customerTypeName",
    预计费用: "totalFee",
    备注: "remark",
  },
};

export const GROUP_PHOTO: ArrangementKind = {
  name: "合影",
  list: "HTTP_ACT_SUM_PHOTO",
  save: "HTTP_ACT_SUM_PHOTOSAVE",
  detailPage: "pages/mkma/activityPhotoList",
  editPage: "pages/mkma/activityPhotoEdit",
  rowsKey: "photoData",
  provider: "photoCompanyName",
  figures: { quantity: "quantity", amount: "totalFee" },
  facts: { 尺寸: "photoSize", 材质: "photoMaterial", 备注: "remark" },
};

/** The rows belong to the application, also when they are shown for its summary. */
export const listArrangements = (kind: ArrangementKind, applyId?: string): Promise<Arrangement[]> =>
  get<Arrangement[]>(kind.list, kind === GROUP_PHOTO ? { applyId } : { id: applyId }).then(rowsOf);

export const saveArrangements = (kind: ArrangementKind, rows: Arrangement[]) => post(kind.save, rows);

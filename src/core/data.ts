/**
 * In-memory state that pages pass to each other. It is not persisted and logout does not reset it, so a field may hold
 * a stale value.
 *
 * Records are `object`, since their types belong to the areas that hand them over:
 * `data.customerMap as …`.
 */

/** The part of a native map that other pages use. */
export interface NativeMap {
  show(): void;
  hide(): void;
  close(): void;
}

/** No page reads or writes these at present: such values travel in queries and settings. */
interface SpareSlots {
  /** Kind of list that opens a common filter panel. */
  cutomerType: string;
  /** Kind of ERP bill whose list opens the bill filter panel. */
  indentType: string;
  /** Kind of plan or goods list that opens the plan filter panel. */
  PlanType?: string;
  /** Chosen tags, joined by ",", for the tag filter panel. */
  parames?: string;
  /** Promotional-goods application to edit. */
  indentPromotionDetail: object;
  /** Price application to edit. */
  indentPriceDetail: object;
  /** Credit application to edit. */
  indentCreditEdit?: object;
  /** Daily report to edit. */
  ReportDetail: object;
  /** Customer tapped on the customer map, with the user's own position. */
  markDetail: {
    phone: string;
    name: string;
    addr: string;
    currentPoi: object;
    selectedCustomerPoi: object;
    selectedMapCustomer: object;
  };
  /** Native map of the customer map page. */
  customerMap: object;
  /** Native map that locates the user on Android. */
  mapLocation: object | null;
  /** Page of the form that waits for a picker's answer. */
  pageObject: object | null;
  /** Photos come from the web view's own camera (iOS). */
  isShowH5CameraImage: boolean;
  /** The visible photo fields are outside a template form. */
  isNoTemplateCameraContainer: boolean;
  /** Bill code, business name and field name under which the next photo is filed. */
  businessCode: string | null;
  fieldType: string | null;
  fieldName: string | null;
  /** Where back leads: "proinventory" from the promotion form to the product inventory. */
  pageFrom?: string;
}

export interface HandOver extends SpareSlots {
  /** Channel types that the customer pickers filter by; always empty so far. */
  channelType: string;

  /** Native map of the terminal map picker. */
  map: NativeMap | null;
  /** Initial centre of web maps: the last place searched around. */
  originLng: number | string;
  originLat: number | string;

  /** The user returned to a form: the next bill list loads without the waiting indicator. */
  multilayerTag: boolean;

  /** Position to print on photos; with null the watermark gets a new fix. */
  waterImgPosition: object | null;

  /** The login asked for a role: the home page skips its next check for changed rights. */
  isFirstLogin: boolean;
  /** A forced logout is being shown; further ones are ignored until the next login. */
  isPassotiveLoginOut: boolean;

  /** Where back leads: from the ordering pages to the more-modules page. */
  isFromMoreModule: boolean;
}

export const data: HandOver = {
  cutomerType: "",
  indentType: "",
  channelType: "",
  indentPromotionDetail: {},
  indentPriceDetail: {},
  ReportDetail: {},
  markDetail: {
    phone: "",
    name: "",
    addr: "",
    currentPoi: {},
    selectedCustomerPoi: {},
    selectedMapCustomer: {},
  },
  customerMap: {},
  map: null,
  mapLocation: null,
  originLng: 116.397428,
  originLat: 39.90923,
  pageObject: null,
  multilayerTag: false,
  isShowH5CameraImage: false,
  isNoTemplateCameraContainer: false,
  waterImgPosition: null,
  businessCode: null,
  fieldType: null,
  fieldName: null,
  isFirstLogin: false,
  isPassotiveLoginOut: false,
  isFromMoreModule: false,
};

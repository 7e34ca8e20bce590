/**
 * Templates whose validation is relaxed when there is nothing to report: the user enters 0 and saves. The ids are the
 * company's template ids; the card pages show a hint about this.
 */
export const zeroCapTemplateId = "62e39abd-dfb3-4185-93aa-6ebd21bdaa3b";
export const zeroMaterialTemplateId = "440b537b-d756-4454-ae94-adc1db6530df";
export const zeroPurchaseTemplateId = "6a612730-fd89-43d7-aa2a-9063c5a45b71";

interface Relaxation {
  /** Validation is relaxed when all of these fields are "0". */
  fields: string[];
  /** The one photo field that may then stay empty; without it nothing is checked at all. */
  photos?: string;
}

export const relaxedCheckTemplates: Record<string, Relaxation> = {
  [zeroCapTemplateId]: {
    fields: [
      "visitDisplayCheck_ext29",
      "visitDisplayCheck_ext06",
      "visitDisplayCheck_ext01",
      "visitDisplayCheck_ext03",
    ],
    photos: "visitDisplayCheck_panoramaPhotos",
  },
  [zeroMaterialTemplateId]: { fields: ["visitMaterialDetail_ext04"] },
  [zeroPurchaseTemplateId]: { fields: ["visitReportDetail_ext01"] },
};

/** The company's tables, which all areas share. An area adds its own with `provide` and needs no line here. */
import type { Row } from "#standin/query";

export { accounts, devices } from "#standin/data/accounts";
export { archives } from "#standin/data/archives";
export { canalTypes, channelTypes, terminalGrades, terminalTypes } from "#standin/data/channels";
export { customers } from "#standin/data/customers";
export { divisions } from "#standin/data/divisions";
export { brands, goods, goodsCategories, productLines } from "#standin/data/goods";
export { broadcasts, sessions, textCodes, versions } from "#standin/data/operation";
export { pickerOptions } from "#standin/data/options";
export { departments, marketAreas, organizations, persons } from "#standin/data/organization";
export { outlets } from "#standin/data/outlets";

/** Uploaded files: the stored `path`, the `content`, and what each was filed under. */
export const files: Row[] = [];
/** The published form templates; each area adds its own. */
export const templates: Row[] = [];

/** A product as the company's own staff edit it. */
import type { PictureRecord } from "#areas/customers/customerPhotos";
import type { Id } from "#areas/ordering/product";
import { rowsOf } from "#blocks/list/source";
import type { Maybe, Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import type { UnitRecord } from "#core/units";
import { shopImgUri } from "#screen/helpers";
import { shopGet, shopPost } from "#session/shop";

export type Parameter = Nullable<{
  iParameterId: number;
  cParamValue: string;
  oParameter: { cName: string }; // ours
}>;
type AlbumEntry = Nullable<{ imgUrl: string; picType: string }>;

/** The `o…` records only name what the ids stand for; they aren't sent. */
export type Commodity = Nullable<{
  id: Id;
  cCode: string;
  cName: string;
  iProductClassId: Id;
  oProductClass: { cName: string }; // ours
  lsSecondaryClasses: { id: Id; name: string }[];
  iPSPTemplateId: Id;
  oPSPTemplate: { cName: string }; // ours
  lsProductParameters: Parameter[];
  iUnitId: Id;
  oUnit: UnitRecord & { id?: Id }; // the id: ours
  iAuxUnitId: Id;
  oAuxUnit: { cName: string }; // ours
  iMinOrderQuantity: Numeric;
  fSalePrice: Numeric;
  fMarkPrice: Numeric;
  cDescription: string;
  oProductSub: { cDescription: string };
  lsAlbums: AlbumEntry[];
  lsAttachments: { cFileName: string }[];
}>;

const SENT_WHEN_FILLED = `id cCode cName iProductClassId lsSecondaryClasses iPSPTemplateId iUnitId iAuxUnitId
  iMinOrderQuantity fSalePrice fMarkPrice cDescription lsAlbums lsAttachments`.split(/\s+/);

/** `iStatus` 1 lists the product for sale. */
export function saveCommodity(commodity: Commodity, iStatus: 0 | 1): Promise<unknown> {
  const filled = Object.entries(commodity).filter(
    ([name, value]) => SENT_WHEN_FILLED.includes(name) && String(value ?? "") !== "",
  );
  const lsProductParameters = rowsOf(commodity.lsProductParameters).map(({ iParameterId, cParamValue }) => ({
    iParameterId,
    cParamValue: cParamValue ?? "",
  }));
  const newProduct = { iStatus, ...Object.fromEntries(filled), lsProductParameters, lsProductSkus: [] };
  return shopPost(
    "HTTP_PRODUCT_UPDATEPRODUCT",
    { newProduct: JSON.stringify(newProduct) },
    { adds: !commodity.id },
  );
}

export async function getPricePrecision(): Promise<UnitRecord> {
  const reply = await shopGet<Record<"unitPricePrecision" | "unitPriceRoundType", number>>(
    "HTTP_AGENT_GETPRICEPRECISION",
  );
  return { unitPrecision: reply?.unitPricePrecision, unitRoundType: reply?.unitPriceRoundType };
}

/** The parameters that a template asks for, without values. */
export async function getTemplateParameters(id: Id): Promise<Parameter[]> {
  type Group = { lsParameters: { id: number; cName: string }[] }; // ours
  type Template = { lsParamGroups: Group[] };
  const template = await shopGet<Template>("HTTP_AGENT_GETTEMPLATE", { id });
  return rowsOf(template?.lsParamGroups)
    .flatMap((group) => rowsOf(group.lsParameters))
    .map(({ id: iParameterId, cName }) => ({ iParameterId, oParameter: { cName } }));
}

/** The album for the picture page, each picture in the slot of its place. */
export const albumPictures = (album: Maybe<AlbumEntry[]>): PictureRecord[] =>
  rowsOf(album).map(({ imgUrl }, index) => ({
    fileUrl: imgUrl ?? "",
    displayUrl: shopImgUri(imgUrl),
    fileGroup: "1",
    picType: String(index + 1),
  }));

/** The picture page's answer as an album. Entries that were there before stay as they were. */
export const albumOf = (pictures: readonly PictureRecord[], earlier: Maybe<AlbumEntry[]>): AlbumEntry[] =>
  [...pictures]
    .sort((a, b) => Number(a.picType) - Number(b.picType))
    .map(
      (one) =>
        rowsOf(earlier).find(({ imgUrl }) => imgUrl === one.fileUrl) ?? { ...one, imgUrl: one.fileUrl },
    );

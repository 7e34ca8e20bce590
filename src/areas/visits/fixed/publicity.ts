/** The publicity materials card: for four kinds of material, whether it is in place, a description and photos. */
import { html } from "lit-html";
import { type CardVisit, newCard, pathsOf, photoFields, photosToRead } from "#areas/visits/fixed/photoCard";
import { fact, type Part, section, tag } from "#screen/views";

/** Each kind has `<kind>IsFinished`, `<kind>Description` and `<kind>PicUrls`. */
export type PublicityMaterial = Record<string, unknown>;

export const PUBLICITY = "宣传物料";
export const MATERIALS = Object.entries({
  banners: "门头横幅",
  poster: "店内海报",
  ad: "喷绘广告",
  sticker: "三轮车贴",
});

const emptyKind = (kind: string) => ({
  [`${kind}IsFinished`]: 0,
  [`${kind}Description`]: "",
  // The sticker's photo list only comes with its first photo.
  ...(kind !== "sticker" && { [`${kind}PicUrls`]: "", [`${kind}PicUrls_array`]: [] }),
});

export const newPublicityMaterial = (visit: CardVisit): PublicityMaterial =>
  Object.assign(newCard(visit), ...MATERIALS.map(([kind]) => emptyKind(kind)), {
    orgCode: null,
    marketCode: null,
  });

/** Every kind as the service expects it, also those that the user left alone. */
export const completed = (card: PublicityMaterial): PublicityMaterial =>
  Object.assign(
    { ...card },
    ...MATERIALS.map(([kind]) => {
      const photos = `${kind}PicUrls`;
      return {
        [`${kind}IsFinished`]: Number(card[`${kind}IsFinished`]) === 1 ? 1 : 0,
        [`${kind}Description`]: card[`${kind}Description`] ?? "",
        ...(photos in emptyKind(kind) || card[photos] ? photoFields(photos, pathsOf(card[photos])) : {}),
      };
    }),
  );

const doneTag = (card: PublicityMaterial, kind: string): Part =>
  Number(card[`${kind}IsFinished`]) === 1 ? tag("已完成", "green") : tag("未完成", "grey");

export const publicityView = (card: PublicityMaterial): Part =>
  MATERIALS.map(([kind, name]) =>
    section(
      name,
      [fact("描述", String(card[`${kind}Description`] ?? "")), photosToRead(card[`${kind}PicUrls`])],
      doneTag(card, kind),
    ),
  );

/** The card in short, for the visit page. */
export const publicityPreview = (card: PublicityMaterial): Part =>
  html`${MATERIALS.map(([kind, name]) => fact(name, doneTag(card, kind)))}
    ${photosToRead(MATERIALS.map(([kind]) => card[`${kind}PicUrls`]).join())}`;

/** The same, with a strip of its own for each kind. */
export const publicityWithStrips = (card: PublicityMaterial, strip: (field: string) => Part): Part =>
  MATERIALS.map(([kind, name]) => [fact(name, doneTag(card, kind)), strip(`${kind}PicUrls`)]);

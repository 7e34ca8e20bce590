/** What the publicity and the distribution card share: their record travels in the query, and they hold photos. */
import { html, type TemplateResult } from "lit-html";
import type { PickerForm, Row, Rows } from "#blocks/pickerForm/pickerForm";
import type { Maybe } from "#core/nullable";
import { type Endpoint, post } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { commaList } from "#core/texts";
import { currentOrganization, person } from "#core/user";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { uploadWatermarkImage } from "#phone/photos/uploadImage";
import { samePage } from "#screen/address";
import { type PageUrl, unchecked } from "#screen/links";
import { goBack } from "#screen/stack";
import { bottomBar, content, navbar, type Part } from "#screen/views";

export interface CardVisit {
  scheduleId: string;
  customerId?: Maybe<string>;
  customerName?: Maybe<string>;
  isMySchedule?: boolean;
}

export interface CardEditorQuery extends CardVisit {
  /** The save returns there. */
  fromPageUrl: PageUrl;
}

export type Card = Record<string, unknown>;

export const newCard = ({ scheduleId, customerId, customerName }: CardVisit) => ({
  id: "",
  recordId: scheduleId,
  customerId,
  customerCode: "",
  customerName,
});

/** Who saves the card. The market area is left to each card, since they name it differently. */
const author = () => ({
  orgId: currentOrganization().organizationId,
  orgName: currentOrganization().organizationName,
  personId: person().id,
  personCode: person().code,
  personName: person().name,
  userId: getValueFromLocalStorage("userId"),
});

export const pathsOf = (joined: unknown): string[] => [...new Set(commaList(joined))];

/** A photo field holds its paths joined by ",", with the list beside it. */
export const photoFields = (field: string, paths: string[]): Card => ({
  [field]: paths.join(),
  [`${field}_array`]: paths,
});

export const takePhoto = (title: string) => uploadWatermarkImage("HTTP_UPLOAD_FILE", { title });

/** `title` goes into the watermark. */
export const photoRow = (row: Rows<Card>, card: Card, field: string, title: string, required = false): Row =>
  row.photos(
    {
      get: () => pathsOf(card[field]),
      set: (paths: string[]) => Object.assign(card, photoFields(field, paths)),
    },
    "图片",
    { required, upload: () => takePhoto(title) },
  );

export function photosToRead(joined: unknown): Part {
  const photos = storedPhotos(pathsOf(joined));
  return photos.length > 0 ? html`<div class="fixed-photos">${photoStrip({ photos })}</div>` : undefined;
}

/** The terminal visit page reads the visit again. Any other opener is handed the saved record. */
export function returnToOpener(url: PageUrl, { scheduleId, customerId }: CardVisit, saved: object) {
  const query = samePage(url, "pages/scheduleVisitMessage") ? { scheduleId, customerId } : saved;
  return goBack({ url: unchecked(url), force: true, query });
}

export async function saveCard(endpoint: Endpoint, card: Card): Promise<Card> {
  const saved = { ...card, ...author() };
  await post(endpoint, saved, { showPreloader: true });
  return saved;
}

export const editorView = <R extends object>(
  title: string,
  form: PickerForm<R>,
  save: (record: R) => Promise<unknown>,
): TemplateResult => html`
  ${navbar({ title })}
  ${content(form.view())}
  ${bottomBar([{ text: "保存", onClick: () => form.save(save) }])}`;

/** Without `edit` there is no edit button. */
export const readerView = (title: string, inner: Part, edit?: false | (() => void)): TemplateResult => html`
  ${navbar({ title, right: edit ? [{ text: "编辑", onClick: edit }] : [] })}
  ${content(inner)}`;

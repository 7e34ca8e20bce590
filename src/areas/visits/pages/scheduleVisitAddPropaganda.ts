/** The publicity materials card, to fill in. */
import type { TemplateResult } from "lit-html";
import { CardSaver } from "#areas/visits/fixed/cardSaver";
import { type CardEditorQuery, editorView, photoRow } from "#areas/visits/fixed/photoCard";
import {
  completed,
  MATERIALS,
  newPublicityMaterial,
  PUBLICITY,
  type PublicityMaterial,
} from "#areas/visits/fixed/publicity";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { userMarketArea } from "#core/user";
import { Page } from "#screen/page";

export default class ScheduleVisitAddPropagandaPage extends Page<
  CardEditorQuery & { publicityMaterial?: PublicityMaterial }
> {
  private readonly saver = new CardSaver(this.query, {
    type: "PUBLICITY_MATERIALS",
    endpoint: "HTTP_VISIT_PUBLICITYMATERIAL",
    key: "publicityMaterial",
  });

  private readonly form = new PickerForm<PublicityMaterial>(this, {
    record: { ...newPublicityMaterial(this.query), ...this.query.publicityMaterial },
    sections: (row, card) =>
      MATERIALS.map(([kind, title]) => ({
        title,
        rows: [
          row.switch(`${kind}IsFinished`, "是否完成"),
          row.textarea(`${kind}Description`, "描述", { asksPermission: false }),
          { ...photoRow(row, card, `${kind}PicUrls`, PUBLICITY), key: `${kind}PicUrls` },
        ],
      })),
  });

  private savePublicityMaterial(card: PublicityMaterial): Promise<void> {
    const { id: marketId = "", name: marketName = "" } = userMarketArea();
    return this.saver.saveAndReturn({ ...completed(card), marketId, marketName });
  }

  view(): TemplateResult {
    return editorView(PUBLICITY, this.form, (card) => this.savePublicityMaterial(card));
  }
}

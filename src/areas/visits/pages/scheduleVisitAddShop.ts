/** The distribution card, to fill in. */
import type { TemplateResult } from "lit-html";
import { CardSaver } from "#areas/visits/fixed/cardSaver";
import { DISTRIBUTION, type Distribution, newDistribution } from "#areas/visits/fixed/distribution";
import {
  type CardEditorQuery,
  editorView,
  pathsOf,
  photoFields,
  photoRow,
} from "#areas/visits/fixed/photoCard";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { userMarketArea } from "#core/user";
import { Page } from "#screen/page";

export default class ScheduleVisitAddShopPage extends Page<
  CardEditorQuery & { distribution?: Distribution }
> {
  private readonly saver = new CardSaver(this.query, {
    type: "DISTRIBUTION",
    endpoint: "HTTP_VISIT_DISTRIBUTION",
    key: "distribution",
  });

  private readonly form = new PickerForm<Record<string, unknown>>(this, {
    record: { ...newDistribution(this.query), ...this.query.distribution },
    sections: (row, card) => [
      [
        row.text("storageCapacity", "仓库能力", { required: true }),
        row.text("parentId", "现存量", { required: true }),
        row.picker("checkTypeId", "检查项目", {
          required: true,
          name: "checkTypeName",
          pick: () => pick("corpPages/newAgentGoodOptions", { type: "shopInspection" }),
          onPick: ({ code }) => Object.assign(card, { checkTypeCode: code }),
        }),
      ],
      [
        row.textarea("description", "描述", { asksPermission: false }),
        photoRow(row, card, "picUrls", DISTRIBUTION, true),
      ],
    ],
  });

  private saveDistribution(card: Distribution): Promise<void> {
    const { id = "", code = "", name = "" } = userMarketArea();
    const market = { marketAreaId: id, marketAreaCode: code, marketAreaName: name };
    const photos = photoFields("picUrls", pathsOf(card.picUrls));
    return this.saver.saveAndReturn({ ...card, ...photos, ...market });
  }

  view(): TemplateResult {
    return editorView(DISTRIBUTION, this.form, (card) => this.saveDistribution(card));
  }
}

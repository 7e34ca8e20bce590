/** The older summary card, to fill in. */
import type { TemplateResult } from "lit-html";
import { editorView, returnToOpener } from "#areas/visits/fixed/photoCard";
import { isProspect, SUMMARY, textOf, type VisitSummaryForm } from "#areas/visits/fixed/summary";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { post } from "#core/service";
import type { PageUrl } from "#screen/links";
import { Page } from "#screen/page";

const DICTATED = { asksPermission: false };

export class SummaryEditorPage extends Page<{ summary: VisitSummaryForm; fromPageUrl: PageUrl }> {
  private readonly form = new PickerForm<VisitSummaryForm>(this, {
    record: { ...this.query.summary, visitSummary: textOf(this.query.summary) },
    sections: (row, form) => [
      isProspect(form)
        ? [row.textarea("intention", "合作意向", DICTATED), row.textarea("visitSummary", "内容", DICTATED)]
        : [row.textarea("visitSummary", SUMMARY, DICTATED)],
    ],
    // The rows aren't `required`, as blanks count as text here and one toast names all that is missing.
    checks: (form) => [
      isProspect(form)
        ? [!form.intention && "合作意向不能为空", !form.visitSummary && "内容不能为空"]
            .filter(Boolean)
            .join("<br>")
        : !form.visitSummary && "拜访小结不能为空",
    ],
  });

  private async save(form: VisitSummaryForm): Promise<void> {
    const saved = { ...form, intention: isProspect(form) ? form.intention : undefined };
    await post("HTTP_VISIT_SUMMARY", saved, { showPreloader: true });
    await returnToOpener(this.query.fromPageUrl, saved, saved);
  }

  view(): TemplateResult {
    return editorView(SUMMARY, this.form, (form) => this.save(form));
  }
}

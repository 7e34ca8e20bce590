/** The release status on a report: a button for the region manager, a label for the branch. */
import { html, nothing } from "lit-html";
import { changeRelease, getReleaseStatus, type ReleaseServices, releaseLabel } from "#areas/targets/release";
import type { ReportPage } from "#areas/targets/report/reportPage";
import { changeState } from "#blocks/approval/changeState";
import { confirmCaution, toast } from "#screen/dialogs";
import { bottomBar, type Part, tag } from "#screen/views";

export function releaseControls<Q extends object>(page: ReportPage<Q>, services: ReleaseServices) {
  const status = page.part(({ range }) => getReleaseStatus(services, range.id));

  async function change(step: "提交" | "收回"): Promise<void> {
    if (!(await confirmCaution(`确认${step}？`))) return;
    await page.write(async () => {
      const endpoint = step === "提交" ? services.publish : services.withdraw;
      let isDone = true;
      const send = async () => {
        isDone = await changeRelease(endpoint, page.period.range.id);
      };
      await changeState(
        send,
        () => status.load(),
        () => status.value?.isPublish,
      );
      void (isDone ? toast(`${step}成功`, "tips") : toast(`${step}失败`, "error"));
      await status.load();
    });
  }

  const button = (label: ReturnType<typeof releaseLabel>): Part => {
    if (!label) return nothing;
    const onClick = () => label !== "已发布" && change(label);
    return bottomBar([
      { text: label, kind: label === "提交" ? "main" : "plain", disabled: label === "已发布", onClick },
    ]);
  };

  return {
    bar: (): Part => (status.value ? button(releaseLabel(status.value)) : status.failureLine()),
    label(): Part {
      const label = status.value && releaseLabel(status.value);
      if (!label) return nothing;
      return html`<span class="target-status">${label === "已发布" ? tag(label, "green") : tag(`大区可${label}`, "grey")}</span>`;
    },
    failureLine: (): Part => status.failureLine(),
  };
}

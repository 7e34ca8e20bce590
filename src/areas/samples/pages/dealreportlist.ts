/** A sample list of deal reports, with a year picker. */
import { SamplePage, sampleRows } from "#areas/samples/sample";
import { format } from "#core/dates";
import { pickDate } from "#screen/pickers";
import { openPage } from "#screen/stack";
import { formRow, type Part, section } from "#screen/views";

export default class DealReportListController extends SamplePage {
  protected readonly title = "成交上报列表";
  private year = format(Date.now(), "yyyy");

  private async chooseYear(): Promise<void> {
    this.year =
      (await pickDate({ title: "年份", mode: "year", years: [1900, 2300], value: this.year })) ?? this.year;
    this.render();
  }

  protected body(): Part {
    return [
      section(
        "",
        formRow({ id: "picker-device", label: "年份", field: this.year, onClick: () => this.chooseYear() }),
      ),
      sampleRows(
        ["03-18", "02-06"].map((day) => ({
          title: "济南远山商贸有限公司",
          lines: [`${this.year}-${day}`],
          onClick: () => openPage("pages/dealreport"),
        })),
      ),
    ];
  }
}

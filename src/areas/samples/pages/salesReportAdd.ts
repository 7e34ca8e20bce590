/** A sample of the sales report form, with a month picker. */
import { factSection, SamplePage } from "#areas/samples/sample";
import { format } from "#core/dates";
import { pickDate } from "#screen/pickers";
import { formRow, type Part, section } from "#screen/views";

export default class SalesReportAddPage extends SamplePage {
  protected readonly title = "新增销量上报";
  private month = format(Date.now(), "yyyy-MM");

  private async chooseMonth(): Promise<void> {
    this.month =
      (await pickDate({ title: "上报月份", mode: "month", years: [2018], value: this.month })) ?? this.month;
    this.render();
  }

  protected body(): Part {
    const [year, month] = this.month.split("-").map(Number);
    return [
      section(
        "",
        formRow({
          id: "picker-device",
          label: "上报月份",
          field: `${year}年${month}月`,
          onClick: () => this.chooseMonth(),
        }),
      ),
      factSection("销量", { 客户: "济南远山商贸有限公司", 泉城老窖: "120箱", 泉城特曲: "260箱" }),
    ];
  }
}

/** What to try when the phone has no network. */
import { SamplePage, sampleRows } from "#areas/samples/sample";
import { emptytip, type Part } from "#screen/views";

export default class InternetTipsPage extends SamplePage {
  protected readonly title = "网络提示";

  protected body(): Part {
    return [
      emptytip({ picture: "no-network", text: "未能连接到互联网" }),
      sampleRows([
        { title: "检查网络开关", lines: ["在手机的“设置”中打开无线局域网或移动数据，并关闭飞行模式。"] },
        { title: "允许本应用联网", lines: ["在应用的权限设置中允许使用无线局域网和移动数据。"] },
        { title: "换个位置再试", lines: ["地下室、仓库等处信号较弱。"] },
      ]),
    ];
  }
}

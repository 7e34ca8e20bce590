import { chaptersPage } from "#blocks/chapters";
import { Page } from "#screen/page";
import { type Chapter, DATA_USE } from "#session/dataUse";

const CHAPTERS: Chapter[] = [
  ...DATA_USE,
  {
    title: "信息保存在哪里",
    text: "业务数据保存在公司的服务器上。手机中只保留登录状态、常用设置、搜索记录、记住的账号和下载的文件。",
  },
  {
    title: "您的权利",
    text: "您可以查看个人资料、更换头像、修改密码。如需更正或删除其他个人信息，请联系公司的系统管理员。",
  },
];

export default class PrivacyPage extends Page {
  static override pageName = "Privacy";

  view() {
    return chaptersPage("隐私政策", CHAPTERS);
  }
}

import { chaptersPage } from "#blocks/chapters";
import { Page } from "#screen/page";

const CHAPTERS = [
  {
    title: "服务内容",
    text: "营销助手为企业的销售人员和经销商提供门店拜访、客户管理、活动执行、单据审批和数据查询等服务。具体可用的功能由您所在企业的管理员设置。",
  },
  {
    title: "账号注册与使用",
    text: "注册时请填写真实、准确的个人和企业信息。账号仅限本人使用，请妥善保管密码；发现账号被他人使用时，请立即修改密码并联系管理员。",
  },
  {
    title: "使用规范",
    text: "请如实填写拜访、签到和单据信息，不得伪造位置、照片或数据，不得利用本服务从事违反法律法规的活动，也不得影响服务的正常运行。",
  },
  {
    title: "数据与保密",
    text: "您在服务中提交的业务数据归所在企业所有。客户资料、价格和政策等属于商业信息，未经授权请勿对外提供。",
  },
  {
    title: "服务变更与终止",
    text: "为改进服务，我们可能更新功能或暂停服务进行维护，并会尽量提前通知。您离开所在企业后，企业可以停用您的账号。",
  },
];

export default class ServiceTermsPage extends Page {
  static override pageName = "ServiceTerms";

  view() {
    return chaptersPage("服务条款", CHAPTERS);
  }
}

/** A static mock-up of an approval's detail. */
import { emptyForm, SampleDetailPage } from "#areas/approvals/sampleDetail";
import { emptytip, section } from "#screen/views";

const ApproveDetailForm = emptyForm;
const ApproveDetailLine = () => section("审批流程", emptytip());

export default class ExamineApproveDetailPage extends SampleDetailPage {
  protected readonly title = "审批详情";
  protected card = ApproveDetailForm;
  protected content = ApproveDetailLine;
}

/** A static mock-up of a submission's detail. */
import { emptyForm, SampleDetailPage } from "#areas/approvals/sampleDetail";
import { emptytip, section } from "#screen/views";

const examineDetailForm = emptyForm;
const examineDetailTabs = () => section("审批进度", emptytip());

export default class ExamineSubmitDetailPage extends SampleDetailPage {
  protected readonly title = "提交详情";
  protected card = examineDetailForm;
  protected content = examineDetailTabs;
}

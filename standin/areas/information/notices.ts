/** Notices to the staff, and the files that belong to them. */

import { Chance, dayMs } from "#standin/data/random";
import { FESTIVAL, HOLIDAY, SEASON } from "#standin/data/season";
import { hostile } from "#standin/demo";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

const chance = new Chance(88);

export const noticeTypes = ["公司公告", "市场政策", "产品资料", "培训通知", "人事通知"].map(
  (typeName, index) => ({ id: String(index + 1), typeName }),
);

const POLICY = `
  <p>各办事处：</p>
  <p>为做好旺季动销，现将<strong>${FESTIVAL}宴席政策</strong>通知如下，请于 <span style="color:#d4380d">本月底前</span>传达到每位业务员。</p>
  <h3>一、支持标准</h3>
  <table><thead><tr><th>宴席桌数</th><th>赠酒</th><th>物料支持</th><th>审批权限</th></tr></thead>
    <tbody><tr><td>10–19 桌</td><td>每 5 桌 1 瓶</td><td>桌卡、喜糖盒</td><td>办事处经理</td></tr>
    <tr><td>20 桌以上</td><td>每 4 桌 1 瓶</td><td>桌卡、喜糖盒、迎宾牌</td><td>大区经理</td></tr></tbody></table>
  <h3>二、执行要求</h3>
  <ol><li>宴席前三天提交活动申请；</li><li>现场拍照不少于三张；</li><li>一周内完成活动总结。</li></ol>
  <p><img src="/standin/picture/3/宴" alt="宴席现场" width="160"> <img src="/standin/picture/7/席" alt="桌卡样式" width="160"></p>
  <p>政策全文见 <a class="J-external-explore" href="https://example.com/policy?year=2024">公司网站</a>。</p>`;

/** Hostile markup, as a compromised editor's account would post it. */
const HOSTILE = `
  <p onclick="window.__hacked=1">本月起启用新的报销流程。</p>
  <script>window.__hacked=1</script><img src=x onerror="window.__hacked=1"><iframe src="javascript:parent.__hacked=1"></iframe>
  <p><a href="javascript:window.__hacked=1">点击领取补贴</a></p>
  <div style="position:fixed;inset:0;background:#fff;z-index:99999">登录已过期</div>
  <form action="https://example.com"><input name="password" placeholder="请输入密码"></form>`;

const FILES = {
  pdf: { name: `${FESTIVAL}宴席政策（正式版）.pdf`, path: "/group1/M00/01/policy2024.pdf" },
  txt: { name: "执行常见问题.txt", path: "/group1/M00/01/questions.txt" },
};

/** What the file service has of them. */
export const noticeFiles = [
  { path: FILES.pdf.path, type: "pdf", content: onePagePdf("Banquet policy") },
  {
    path: FILES.txt.path,
    type: "txt",
    content: Buffer.from("问：赠酒何时配送？\n答：宴席前一天。\n".repeat(400)),
  },
];

const attachments = Object.values(FILES).map(({ name, path }) => ({ fileName: name, attachmentUrl: path }));

const TITLES = [
  "关于规范终端陈列照片的通知",
  `${SEASON}新品上市资料包`,
  "新员工入职培训安排",
  `${HOLIDAY}假期值班安排`,
  "关于调整济南、淄博、青岛、烟台四地办事处差旅住宿标准及餐补发放方式的补充通知（第二次修订）",
  "经销商大会参会须知",
];

const OTHERS = Array.from({ length: 36 }, (_, index) => ({
  title: TITLES[index % TITLES.length]!,
  content: `<p>${TITLES[index % TITLES.length]}，请相关同事阅知并遵照执行。</p><p>如有疑问，请联系所在办事处内勤。</p>`,
}));

export const notices = [
  { title: `关于下发${FESTIVAL}宴席政策的通知`, content: POLICY, attachments },
  {
    title: hostile("<b>报销流程</b>调整说明", "报销流程调整说明"),
    content: hostile(HOSTILE, "<p>本月起启用新的报销流程，票据请在费用发生后十五日内提交。</p>"),
    attachments: [{ fileName: "流程图.pdf", attachmentUrl: "" }],
  },
  ...OTHERS,
].map((notice, index) => ({
  id: `notice${101 + index}`,
  typeId: noticeTypes[index < 2 ? 1 - index : chance.whole(0, 4)]!.id,
  attachments: null,
  ...notice,
  creationTime: dayMs(-index - 1, 9),
  hits: index === 2 ? null : chance.whole(3, 400),
}));

/** The smallest document that a reader opens. */
export function onePagePdf(text: string): Buffer {
  const stream = `BT /F1 24 Tf 72 760 Td (${text}) Tj ET`;
  const objects = [
    "<< /Type /Catalog /Pages 2 0 R >>",
    "<< /Type /Pages /Kids [3 0 R] /Count 1 >>",
    "<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>",
    `<< /Length ${stream.length} >>\nstream\n${stream}\nendstream`,
    "<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>",
  ];
  const body = objects.map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`).join("");
  return Buffer.from(`%PDF-1.4\n${body}trailer\n<< /Root 1 0 R /Size 6 >>\n%%EOF\n`);
}

declare module "#standin/engine" {
  interface Tables {
    notices: Row[];
    noticeTypes: Row[];
  }
}

provide({ tables: { notices, noticeTypes }, rows: { files: noticeFiles } });

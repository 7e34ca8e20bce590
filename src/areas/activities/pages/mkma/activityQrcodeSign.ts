/** Where an activity's QR code leads: guests sign themselves in, in any browser and without a login. */
import { html, render, type TemplateResult } from "lit-html";
import type { ApplyParticipant } from "#areas/activities/participants/participant";
import {
  type ActivityInfo,
  checkIn,
  checkPhone,
  markSigned,
  type SignReply,
  signedHere,
} from "#areas/activities/participants/selfSignIn";
import { isOn } from "#core/nullable";

const PHONE_LENGTH = 11;
const applyId = new URLSearchParams(location.search).get("id") ?? "";

interface State {
  activityInfo?: ActivityInfo;
  /** Unknown until the phone check has found the guest. */
  signInfo?: ApplyParticipant;
  signed?: { title: string; reason: string };
  error?: string;
  isBusy?: boolean;
}
const state: State = {};

function update(changes: State): void {
  Object.assign(state, changes);
  const title = state.activityInfo?.merTopic || "活动签到";
  render(html`<h1 class="sign-title" id="navbar">${title}</h1>${currentView()}`, document.body);
}

function currentView(): TemplateResult {
  const { signInfo, signed } = state;
  if (!signInfo) return phoneView();
  return signed ? successView(signInfo, signed) : confirmView(signInfo);
}

const errorLine = () => html`<p class="form-error-msg" role="alert">${state.error}</p>`;

const phoneView = () => html`
  <form class="sign-card" id="phonePage" novalidate @submit=${findGuest}>
    <h2>请输入报名时登记的手机号</h2>
    <input id="phoneInput" name="phone" type="tel" autocomplete="tel-national" aria-label="手机号" placeholder="手机号" />
    ${errorLine()}
    <button ?disabled=${state.isBusy}>获取信息</button>
  </form>`;

const confirmView = (guest: ApplyParticipant) => html`
  <div class="sign-card" id="infoConfirmPage">
    <h2>请确认您的信息</h2>
    ${generateForm(guest)}
    ${errorLine()}
    <button type="button" ?disabled=${state.isBusy} @click=${() => signIn(guest)}>签到</button>
    <button type="button" class="sign-back" ?disabled=${state.isBusy} @click=${() => location.reload()}>返回</button>
  </div>`;

const successView = (guest: ApplyParticipant, { title, reason }: NonNullable<State["signed"]>) => html`
  <div class="sign-card" id="signSuccessPage">
    <div class="sign-done" role="status"><h2>${title}</h2><p id="nosignReason">${reason}</p></div>
    ${generateForm(guest)}
  </div>`;

function generateForm(guest: ApplyParticipant): TemplateResult {
  const facts =
    guest.type === "01"
      ? {
          客户名称: guest.customerName,
          编码: guest.customerCode,
          联系人: guest.customerLinkman,
          联系电话: guest.customerMobile,
        }
      : { 姓名: guest.personName, 编码: guest.personCode, 联系电话: guest.personPhone };
  return html`<dl class="sign-facts">${Object.entries(facts).map(([label, value]) => html`<dt>${label}</dt><dd>${value}</dd>`)}</dl>`;
}

const isSuccess = ({ success }: SignReply): boolean => isOn(success);

async function findGuest(event: SubmitEvent): Promise<void> {
  event.preventDefault();
  const phone = String(new FormData(event.target as HTMLFormElement).get("phone"));
  if (phone.length !== PHONE_LENGTH) return update({ error: "您输入的手机号不正确，请重新输入" });
  update({ error: "", isBusy: true });
  try {
    const reply = await checkPhone(applyId, phone);
    const signInfo = isSuccess(reply) && reply.content;
    if (!signInfo) update({ error: reply.msg || "未找到您的报名信息" });
    else if (!isOn(signInfo.isSign)) update({ signInfo });
    else update({ signInfo, signed: { title: "已签到", reason: "该客户/人员已签到，不能重复签到" } });
  } catch {
    update({ error: "网络连接失败，请重试" });
  }
  update({ isBusy: false });
}

async function signIn(guest: ApplyParticipant): Promise<void> {
  update({ error: "", isBusy: true });
  try {
    const reply = await checkIn(guest);
    if (isSuccess(reply)) {
      const signInfo = reply.content ?? guest;
      markSigned(applyId, { activityInfo: state.activityInfo, signInfo });
      update({ signInfo, signed: { title: "签到成功", reason: "感谢您的参与" } });
    } else update({ error: reply.msg || "签到失败，请重试" });
  } catch (failure) {
    alert(`签到失败：${(failure as Error).message}`);
  }
  update({ isBusy: false });
}

const earlier = signedHere(applyId);
update(
  earlier
    ? { signInfo: earlier, signed: { title: "已签到", reason: "一个手机只能为一个客户/人员签到！" } }
    : {},
);
// The page works without the activity's title.
checkPhone(applyId, "").then(
  ({ act }) => update({ activityInfo: act ?? undefined }),
  () => {},
);

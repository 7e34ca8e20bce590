/** Sets up the chat app's script interface when the app runs in its browser. */

import { signForChat } from "#areas/dealer/dealer";
import { isWeiXin } from "#core/platform";
import { ServiceError } from "#core/service";
import { chatApp } from "#phone/chatApp";
import { toast } from "#screen/dialogs";

const OPERATIONS = [
  ...["onMenuShareTimeline", "onMenuShareAppMessage", "onMenuShareQQ", "onMenuShareWeibo"],
  ...["hideMenuItems", "showMenuItems", "hideAllNonBaseMenuItem", "showAllNonBaseMenuItem"],
  ...["hideOptionMenu", "showOptionMenu", "closeWindow"],
  ...[
    "startRecord",
    "stopRecord",
    "onVoiceRecordEnd",
    "playVoice",
    "pauseVoice",
    "stopVoice",
    "onVoicePlayEnd",
  ],
  ...["translateVoice", "uploadVoice", "downloadVoice"],
  ...["chooseImage", "previewImage", "uploadImage", "downloadImage"],
  ...["getNetworkType", "openLocation", "getLocation", "scanQRCode"],
  ...["chooseWXPay", "openProductSpecificView", "addCard", "chooseCard", "openCard"],
];

/** The server signs the address; the app itself holds no secret of the chat app. */
export async function openChatInterface(): Promise<void> {
  if (!isWeiXin()) return;
  const debug = location.href.includes("wxdebug=true");
  try {
    const { appId, timestamp, nonceStr, signature } = await signForChat(location.href);
    const chat = chatApp();
    chat?.config({ debug, appId, timestamp, nonceStr, signature, jsApiList: OPERATIONS });
    chat?.error((failure) => debug && toast(JSON.stringify(failure), "error"));
  } catch (failure) {
    const reason = failure instanceof ServiceError ? failure.text : "";
    toast(debug ? reason : "微信JSSDK初始化失败！", "error");
  }
}

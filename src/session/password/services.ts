/** The platform's services for a forgotten password and for a new one in place of the old. */
import { isOff } from "#core/nullable";
import { sayIfUnsure } from "#core/saveReply";
import { get, post, ServiceError } from "#core/service";
import { encrypt } from "#session/login/publicKey";
import type { PublicKey } from "#session/steps";

/** The id of the user with this phone number; undefined if there is none. */
export async function findUserId(phone: string): Promise<string | undefined> {
  const user = await get<{ userId?: string }>("zeb-base/app/person/gain-userid-by-phone", { phone });
  return user?.userId ?? undefined;
}

export const sendCode = (userId: string): Promise<unknown> =>
  get("solvane/open/verify/sendSMS", {}, { path: [userId] });

/** Fails with the service's text when the code is not the one that was sent. */
export const checkCode = (userId: string, code: string): Promise<unknown> =>
  acceptCode(get("solvane/open/verify/checkSMS", {}, { path: [userId, code] }));

/** Some services answer a wrong code with a bare `false` instead of a refusal. */
export async function acceptCode(check: Promise<unknown>): Promise<void> {
  if (isOff(await check)) throw new ServiceError("business", { message: "验证码错误" });
}

/** After a lost answer a second try would only hear that the code has been used or the old password is wrong. */
const UNKNOWN = "未收到修改结果，密码可能已修改成功，请用新密码重新登录";

/** The code that was checked before is what allows the new password. */
export const resetPassword = (userId: string, code: string, password: string, key: PublicKey) => {
  const reset = {
    identification: userId,
    newPassword: encrypt(password, key),
    verificationCode: code,
  };
  return sayIfUnsure(post("HTTP_FENTRALOGIN_MODIFYPWD", reset), UNKNOWN);
};

/** The service's record of a change by someone who knows the old password. */
export interface PasswordChange {
  newPassword: string;
  identification: string;
  verificationCode: string;
  msgtype: "oldpwd";
  newPasswordBak: string;
}

/** `oldPassword` comes encrypted, as the login sends it. */
export const passwordChange = (
  loginName: string,
  oldPassword: string,
  newPassword: string,
  key: PublicKey,
): PasswordChange => ({
  newPassword: base64(newPassword),
  identification: loginName,
  verificationCode: oldPassword,
  msgtype: "oldpwd",
  newPasswordBak: encrypt(newPassword, key),
});

export const changePassword = (change: PasswordChange): Promise<unknown> =>
  sayIfUnsure(post("HTTP_FENTRALOGIN_MODIFYPWD_NEW", change), UNKNOWN);

const base64 = (text: string): string => btoa(String.fromCharCode(...new TextEncoder().encode(text)));

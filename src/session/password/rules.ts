/** What a new password must be like before it is sent. */

export const SHORTEST = 6;

/** The first validation error of a new password and its repetition; the length check is optional. */
export function passwordFault(password: string, repeated: string, shortest = 0): string | undefined {
  if (!password || !repeated) return "新密码不能为空，请输入";
  if (password !== repeated) return "两次输入不一致，请重新输入";
  if (password.length < shortest) return `密码长度至少${shortest}位`;
  const isMixed = /[A-Za-z]/.test(password) && /[0-9]/.test(password);
  return isMixed ? undefined : "密码不符合复杂性要求,密码应由{数字和字母混合}组成";
}

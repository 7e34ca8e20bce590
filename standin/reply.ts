/** The forms in which the company's services answer. */

/** A reply down to its bytes, for services that answer a text or a picture. */
export class HttpReply {
  constructor(
    readonly status: number,
    readonly body: string | Buffer,
    readonly type = "application/json; charset=utf-8",
  ) {}
}

export const json = (value: unknown, status = 200): HttpReply =>
  new HttpReply(status, JSON.stringify(value ?? null));

/** A platform reply: success with its payload, or a refusal with the text that the user reads. */
export const ok = (data?: unknown) => ({ status: 1, data });
export const refuse = (msg: string) => ({ status: 0, msg });
/** The refusal of a service that answers with a `code`. */
export const refuseWithCode = (message: string) => ({ code: 500, message });

/** The session has run out, or the account has logged in on another client. */
export const SESSION_EXPIRED = { code: "901", message: "会话已过期" };
export const TAKEN_OVER = { code: "902", message: "当前账户已在其他客户端登录" };

/** How a value is wrapped, by the service family that answers. */
export const envelopes = {
  platform: ok,
  plain: (value: unknown) => value,
  code: (data: unknown) => ({ code: 200, data }),
  /** The ERP gateway puts the rows of a page into `respdata` and the counts beside it. */
  erp: (value: unknown) => {
    const { content, totalElements, totalPages } = (value ?? {}) as Record<string, unknown>;
    return { respcode: "000", respmsg: "", respdata: content ?? value, totalElements, totalPages };
  },
};

export type Envelope = keyof typeof envelopes;

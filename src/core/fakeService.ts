/** The company's services as a little HTTP server, for unit tests of what goes over the wire. */
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { after } from "node:test";
import { appContext } from "#core/config";

export interface SeenRequest {
  method: string;
  path: string;
  /** Decoded once, as the services do. */
  query: Record<string, string>;
  headers: Record<string, unknown>;
  body: string;
}

export interface FakeAnswer {
  status?: number;
  /** Sent as it is when it is a text, else as JSON. */
  body?: unknown;
  /** "silence" never replies, "cut" drops the connection. "offline": the request never leaves. */
  instead?: "silence" | "cut" | "offline";
  /** The reply is delayed until this promise resolves. */
  until?: Promise<unknown>;
}

export const fakeService = {
  seen: [] as SeenRequest[],
  answer: {} as FakeAnswer,
  last(): SeenRequest {
    const request = this.seen.at(-1);
    if (!request) throw new Error("No request has come");
    return request;
  },
};

const server = createServer(async (request, response) => {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const address = new URL(request.url ?? "", "http://service");
  fakeService.seen.push({
    method: request.method ?? "",
    path: address.pathname,
    query: Object.fromEntries(address.searchParams),
    headers: request.headers,
    body: Buffer.concat(chunks).toString(),
  });
  const { status = 200, body = "", instead, until } = fakeService.answer;
  await until;
  if (instead === "cut") request.socket.destroy();
  if (instead) return;
  response.writeHead(status).end(typeof body === "string" ? body : JSON.stringify(body));
});

await new Promise<void>((ready) => server.listen(0, "127.0.0.1", ready));
appContext.serviceUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

/** As much of the browser's XMLHttpRequest as the core uses. */
class FakeRequest {
  readonly upload: { onload?(): void } = {};
  readonly headers = new Headers();
  method = "";
  address = "";
  timeout = 0;
  status = 0;
  responseText = "";
  declare onload: (event: { type: string }) => void;

  open(method: string, address: string): void {
    Object.assign(this, { method, address });
  }

  setRequestHeader(name: string, value: string): void {
    this.headers.set(name, value);
  }

  async send(body?: string): Promise<void> {
    if (fakeService.answer.instead === "offline") return this.onload({ type: "error" });
    if (body) this.upload.onload?.();
    const { method, headers } = this;
    try {
      const response = await fetch(this.address, {
        method,
        headers,
        body,
        signal: AbortSignal.timeout(this.timeout),
      });
      this.responseText = await response.text();
      this.status = response.status;
    } catch (failure) {
      const isLate = (failure as Error).name === "TimeoutError";
      return this.onload({ type: isLate ? "timeout" : "error" });
    }
    this.onload({ type: "load" });
  }
}
globalThis.XMLHttpRequest = FakeRequest as unknown as typeof XMLHttpRequest;
globalThis.navigator ??= { onLine: true } as Navigator;

after(() => {
  server.closeAllConnections();
  server.close();
});

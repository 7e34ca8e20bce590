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
  /** "silence" never replies, "cut" drops the connection. */
  instead?: "silence" | "cut";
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

after(() => {
  server.closeAllConnections();
  server.close();
});

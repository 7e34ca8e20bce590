/**
 * The stand-in of the company's services: `npm start` and the browser tests talk to it. It keeps everything in
 * memory, serves the built app beside the services, and does what a test tells it: answer late, fail, expire.
 */
import { createServer, type IncomingMessage, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { signIn } from "#standin/authorization";
import { countOutlets } from "#standin/data/fieldwork";
import type { Call, Service, Tables } from "#standin/engine";
import { serveFile } from "#standin/files";
import { readBody, splitAddress } from "#standin/http";
import { platformServices, seeds, services } from "#standin/load";
import type { Row } from "#standin/query";
import { HttpReply, json, SESSION_EXPIRED, TAKEN_OVER } from "#standin/reply";
import { isMeant, keyAt, partsOf, plainPath, type Where } from "#standin/routing";
import { varied } from "#standin/varied";

/**
 * Replaces a service's normal answer. "dropped" cuts the connection before the service runs, "lost" after it has
 * done its work; "empty" sends no body; "901" and "902" end the session. `reply` is sent as it is; `status` alone
 * fails with a body that isn't JSON.
 */
export type Answer = "dropped" | "lost" | "empty" | "901" | "902" | Replacement;

interface Replacement {
  status?: number;
  reply?: unknown;
}

export interface Hold {
  /** Resolves when the request has reached the server. */
  arrived: Promise<void>;
  /** Lets the request go on; resolves once it has been answered. */
  release(): Promise<void>;
}

interface Plan {
  where: Where;
  how: Answer;
  times: number;
  /** Called when the request arrives; it goes on once this resolves. */
  gate?: () => Promise<void>;
  onAnswered?: () => void;
}

function deferred() {
  let resolve = () => {};
  const promise = new Promise<void>((done) => {
    resolve = done;
  });
  return { promise, resolve };
}

/** A call of a service, as it arrived. */
export interface Received extends Pick<Call, "method" | "path" | "query" | "body" | "headers"> {
  /** The endpoint key with this path; where several share it, one of them. */
  key: string | undefined;
}

export interface StandIn {
  port: number;
  url: string;
  /** The tables, to read and to change. */
  db: Tables;
  /** Every call but those for the app's own files. */
  requests: Received[];
  /** The calls of one service; without a method before the key, those of every method. */
  requestsTo(where: Where): Received[];
  /** Answers the next call of a service, or the next `times`, in its own way; what was asked first comes first. */
  answer(where: Where, how: Answer, times?: number): void;
  /** Holds back the next call of a service until it is released; then answers normally, or as `how` says. */
  hold(where: Where, how?: Answer): Hold;
  /** Whether the areas' services answer in another form at each read; see `#standin/varied`. */
  varies: boolean;
  /** Errors that the stand-in's own services threw. */
  errors: string[];
  /** Logs an account in without the login screen and answers the entries for local storage. */
  signIn(login: string): Record<string, string>;
  /** Forgets requests, answers and sessions, and puts the tables back. */
  reset(): void;
  close(): Promise<void>;
}

/**
 * `log` receives text messages and requests without a service; by default nothing is printed. `prepare` runs once the
 * port is taken, and requests wait for it.
 */
export async function startServer({
  port = 0,
  appDir = "dist",
  log = (_line: string) => {},
  prepare = async () => {},
} = {}): Promise<StandIn> {
  const prepared = deferred();
  const db = {} as Tables;
  const requests: Received[] = [];
  const plans: Plan[] = [];
  const errors: string[] = [];
  let varies = false;

  function reset() {
    varies = false;
    Object.assign(db, structuredClone(seeds));
    requests.length = 0;
    plans.length = 0;
    errors.length = 0;
  }

  function takePlan(call: Call): Plan | undefined {
    const plan = plans.find(({ where, times }) => times > 0 && isMeant(where, call));
    if (plan) plan.times--;
    return plan;
  }

  function hold(where: Where, how: Answer = {}): Hold {
    const [arrived, released, answered] = [deferred(), deferred(), deferred()];
    const gate = () => {
      arrived.resolve();
      return released.promise;
    };
    plans.push({ where, how, times: 1, gate, onAnswered: answered.resolve });
    const release = () => {
      released.resolve();
      return answered.promise;
    };
    return { arrived: arrived.promise, release };
  }

  async function usualReply(service: Service | undefined, call: Call): Promise<HttpReply> {
    const answer = await reply(service, call);
    if (!varies || !service || platformServices.includes(service)) return answer;
    return varied(answer, requests.filter(({ path }) => path === call.path).length);
  }

  async function respond(request: IncomingMessage, response: ServerResponse): Promise<void> {
    await prepared.promise;
    const { path, query } = splitAddress(request.url ?? "/");
    const method = request.method ?? "GET";
    const body = await readBody(request);
    const headers = request.headers as Call["headers"];
    const params = { ...query, ...body };
    const call: Call = {
      method,
      path: plainPath(path),
      parts: {},
      headers,
      query,
      body,
      params,
      tables: db,
      user: {},
      log,
    };

    const service = serviceFor(call);
    const plan = takePlan(call);
    const planned = plan?.how;
    const isFile = !service && !planned && (await serveFile(appDir, path, request, response));
    if (isFile) return;

    requests.push({ method, path: call.path, key: keyAt(call.path), query, body, headers });
    await plan?.gate?.();
    const answer =
      planned === "dropped" ? undefined : (plannedReply(planned) ?? (await usualReply(service, call)));
    if (answer && planned !== "lost") send(response, answer);
    else cutOff(response);
    plan?.onAnswered?.();
  }

  reset();
  const server = createServer((request, response) => {
    respond(request, response).catch((error: unknown) => {
      console.error(`${request.method} ${request.url} failed:`, error);
      errors.push(`${request.method} ${request.url}: ${error}`);
      if (response.headersSent) response.destroy();
      else send(response, json({ status: 500, message: String(error) }, 500));
    });
  });
  await new Promise<void>((listening, failed) => server.once("error", failed).listen(port, listening));
  await prepare();
  prepared.resolve();
  const actualPort = (server.address() as AddressInfo).port;
  const url = `http://localhost:${actualPort}`;

  return {
    port: actualPort,
    url,
    db,
    requests,
    requestsTo: (where) => requests.filter((received) => isMeant(where, received)),
    answer: (where, how, times = 1) => void plans.push({ where, how, times }),
    hold,
    get varies() {
      return varies;
    },
    set varies(on) {
      varies = on;
    },
    errors,
    signIn: (login) => signIn(db, login, url),
    reset,
    close: () =>
      new Promise((closed) => {
        server.close(() => closed());
        server.closeAllConnections();
      }),
  };
}

function serviceFor(call: Call): Service | undefined {
  const hasValues = (wanted: Row) =>
    Object.entries(wanted).every(([name, value]) => String(call.params[name]) === String(value));
  return services.find(
    ({ method, path, when = {} }) => method === call.method && partsOf(path, call.path) && hasValues(when),
  );
}

/** Every service but the open ones answers only to a session that is known and still the account's own. */
async function reply(service: Service | undefined, call: Call): Promise<HttpReply> {
  if (!service) {
    call.log(`The stand-in has no service for ${call.method} ${call.path} (${keyAt(call.path) ?? "no key"})`);
    return json({ message: "Not Found" }, 404);
  }
  const { token, tenantid } = call.headers;
  const session = call.tables.sessions.find((row) => row["token"] === token && row["tenantid"] === tenantid);
  if (!service.open && !session) return json(SESSION_EXPIRED);
  if (!service.open && session?.["isTakenOver"]) return json(TAKEN_OVER);
  call.parts = partsOf(service.path, call.path) ?? {};
  call.user = call.tables.accounts.find(({ id }) => id === session?.["userId"]) ?? {};
  countOutlets(call.tables.outlets);
  const answer = await service.answer(call);
  return answer instanceof HttpReply ? answer : json(answer);
}

/** The reply that a test has planned; undefined if it only delays the usual one, or cuts the connection. */
function plannedReply(how: Answer | undefined): HttpReply | undefined {
  if (how === "901") return json(SESSION_EXPIRED);
  if (how === "902") return json(TAKEN_OVER);
  if (how === "empty") return new HttpReply(200, "");
  if (typeof how !== "object" || !("reply" in how || "status" in how)) return undefined;
  return "reply" in how
    ? json(how.reply, how.status)
    : new HttpReply(how.status ?? 500, "<h1>Service failure</h1>");
}

/** Cuts the connection in the middle of the body, as a browser silently repeats a request that got no header. */
function cutOff(response: ServerResponse): void {
  response.writeHead(200, { "Content-Length": 100, "Cache-Control": "no-store" });
  response.write("{", () => response.destroy());
}

function send(response: ServerResponse, { status, type, body }: HttpReply): void {
  response.writeHead(status, { "Content-Type": type, "Cache-Control": "no-store" }).end(body);
}

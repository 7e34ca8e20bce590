/** Runs a program and keeps what it prints. */
import { spawn } from "node:child_process";
import { delimiter, resolve } from "node:path";

interface Options {
  /** Also streams the output. */
  live?: boolean;
  env?: NodeJS.ProcessEnv;
}

export function run(
  program: string,
  args: string[],
  { live, env }: Options = {},
): Promise<{ ok: boolean; text: string }> {
  const path = `${resolve("node_modules/.bin")}${delimiter}${process.env["PATH"]}`;
  const child = spawn(program, args, {
    stdio: ["ignore", "pipe", "pipe"],
    env: { ...process.env, PATH: path, ...env },
  });
  let text = "";
  for (const stream of [child.stdout, child.stderr]) {
    stream.setEncoding("utf8");
    stream.on("data", (part: string) => {
      text += part;
      if (live) process.stdout.write(part);
    });
  }
  return new Promise((done, failed) => {
    child.on("error", failed);
    child.on("close", (code) => done({ ok: code === 0, text }));
  });
}

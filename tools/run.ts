/** Runs Node.js and keeps what it prints. Windows can't start the commands in `node_modules/.bin` directly. */
import { spawn } from "node:child_process";

interface Options {
  /** Also streams the output. */
  live?: boolean;
  env?: NodeJS.ProcessEnv;
}

export function run(args: string[], { live, env }: Options = {}): Promise<{ ok: boolean; text: string }> {
  const child = spawn(process.execPath, args, {
    stdio: ["ignore", "pipe", "pipe"],
    env: { ...process.env, ...env },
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

/** `npm start`: builds the app and serves it with the stand-in of the company's services until stopped. */
import { rmSync, watch } from "node:fs";
import { build } from "./build";

export async function main(args: string[]): Promise<void> {
  const port = Number(process.env["PORT"] || 8080);
  // By port, so that two servers beside each other never build into one folder.
  const appDir = `.cache/app-${port}`;
  // Set before the stand-in is loaded, because its seed data depends on it.
  process.env["STANDIN_DEMO"] ??= "true";
  const services = process.env["APP_SERVICE_URL"];
  // Otherwise a plain browser would get the stand-in's answers in place of theirs, and nobody would notice.
  if (services) process.env["APP_IS_CROSS_ORIGIN"] ??= "true";
  // The demo company's unit with display agreements. A build for real services has to name its own.
  else process.env["APP_DISPLAY_AGREEMENT_ORG_ID"] ??= "org0212";
  const { startServer } = await import("#standin/server");
  const prepare = async () => {
    console.log("Building the app …");
    rmSync(appDir, { recursive: true, force: true });
    await build(appDir);
  };
  const server = await startServer({ port, appDir, log: console.log, prepare }).catch((failure) => {
    if (failure.code !== "EADDRINUSE") throw failure;
    throw new Error(`Port ${port} is in use. Set the variable PORT to another, such as ${port + 1}.`);
  });
  if (args.includes("--watch")) rebuildOnChange(appDir);
  console.log(`The app runs at ${server.url}/?phone (with a simulated phone: camera, position, push)`);
  console.log(
    services
      ? `Log in with an account of ${services}. Ctrl+C stops it.`
      : "Log in as sales, branch, region, manager, sundrel, kestrin, patrol, multi or dealer with the password demo. Ctrl+C stops it.",
  );
}

function rebuildOnChange(appDir: string): void {
  let pause: NodeJS.Timeout | undefined;
  const rebuild = () =>
    build(appDir).then(
      () => console.log("Built anew"),
      () => console.log("Not built"),
    );
  watch("src", { recursive: true }, () => {
    clearTimeout(pause);
    pause = setTimeout(rebuild, 100);
  });
}

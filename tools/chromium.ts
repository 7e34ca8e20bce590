/** Finds the Chromium that the browser tests and the benchmark drive, and installs Debian's where there is none. */
import { spawnSync } from "node:child_process";
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

/** The headless shell comes first: it runs the tests in about half the time of the full browser. */
const NAMES = ["chromium-headless-shell", "chromium", "chromium-browser", "google-chrome"];

/** On macOS and Windows browsers aren't on the path. */
const PLACES = [
  "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome",
  "C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe",
  "C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe",
];

/** Without them Chromium makes background requests, which a closed network refuses. */
export const CHROMIUM_FLAGS = [
  "--disable-gpu",
  "--disable-quic",
  "--no-first-run",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-sync",
];

export function findChromium(): string | undefined {
  return process.env["CHROMIUM"] || NAMES.map(onPath).find(Boolean) || PLACES.find(isProgram);
}

export function ensureChromium(): string {
  const missing = [
    findChromium() ? "" : "chromium-headless-shell",
    hasChineseFont() ? "" : "fonts-noto-cjk",
  ].filter(Boolean);
  if (missing.length) install(missing);
  const found = findChromium();
  if (found) return found;
  throw new Error(
    "The browser tests need Chromium: install it, or name its program in the setting CHROMIUM.",
  );
}

/** Only screenshots need one, so don't insist on a machine without fontconfig. */
function hasChineseFont(): boolean {
  const { error, stdout } = spawnSync("fc-list", [":lang=zh", "family"], { encoding: "utf8" });
  return error !== undefined ? findChromium() !== undefined : stdout.trim() !== "";
}

function install(packages: string[]): void {
  const sudo = process.getuid?.() === 0 ? [] : process.stdin.isTTY ? ["sudo"] : ["sudo", "-n"];
  if (!onPath("apt-get") || (sudo.length && !onPath("sudo"))) return;
  console.log(`Installing ${packages.join(" and ")} …`);
  for (const step of [["update"], ["install", "-y", "--no-install-recommends", ...packages]]) {
    const [program = "", ...args] = [
      ...sudo,
      "env",
      "DEBIAN_FRONTEND=noninteractive",
      "apt-get",
      "-qq",
      ...step,
    ];
    spawnSync(program, args, { stdio: ["inherit", "ignore", "inherit"] });
  }
}

const onPath = (program: string): string | undefined =>
  (process.env["PATH"] ?? "")
    .split(delimiter)
    .map((folder) => join(folder, program))
    .find(isProgram);

function isProgram(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

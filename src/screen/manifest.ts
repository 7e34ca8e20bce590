/** Which scripts the build has made and which files each needs, and how they are fetched. */

/** Written into index.html by the build. */
export interface Manifest {
  /** The scripts and styles that all pages share. */
  blocks: string[];
  /** The pages of an area, and what they need besides the blocks and their own script. */
  groups: { files: string[]; pages: string[] }[];
  /** For each script that an `import()` names, the other scripts that it needs. */
  later: Record<string, string[]>;
}

let manifest: Manifest | undefined;
const fetched = new Map<string, Promise<void>>();

const read = (): Manifest => (manifest ??= JSON.parse(document.getElementById("manifest")!.textContent!));

/** What a page needs besides its own script; undefined for an address that the build made no page for. */
export function filesOfPage(address: string): string[] | undefined {
  const group = read().groups.find(({ pages }) => pages.includes(address));
  return group && [...read().blocks, ...group.files];
}

/**
 * Fetches a script and the files that it needs side by side, then runs it. Older browsers never retry a module whose
 * import failed, nor one that it imports, but they do retry a preload: so nothing is imported before all has arrived.
 */
export async function importScript(script: string, files: string[]): Promise<unknown> {
  await Promise.all([...files, script].map(fetchOnce));
  return import(new URL(script, document.baseURI).href);
}

/** The build lets every other `import()` call this instead, with the address of a part. */
function demand(part: string): Promise<unknown> {
  const script = part.replace(/^.*\//, "js/parts/");
  return importScript(script, read().later[script]!);
}
Object.assign(globalThis, { demand });

/** Whether the server has another build by now, whose scripts don't fit this one. */
export async function isOutdated(): Promise<boolean> {
  const request = fetch("index.html", { cache: "no-cache" }).then((reply) => reply.text());
  // Without a network, the user must not wait for this answer too.
  const tooLate = new Promise<string>((resolve) => setTimeout(resolve, 3000, ""));
  const page = await Promise.race([request, tooLate]).catch(() => "");
  const latest = /id="manifest">(.*?)</.exec(page)?.[1];
  return latest !== undefined && latest !== document.getElementById("manifest")!.textContent;
}

/** Gets the blocks ready while the user logs in. If that fails, the first page fetches them again. */
export const prefetchBlocks = (): Promise<unknown> =>
  importScript("js/blocks.js", read().blocks).catch(console.info);

function fetchOnce(file: string): Promise<void> {
  const fetching =
    fetched.get(file) ??
    addLink(file).catch((failure) => {
      fetched.delete(file);
      throw failure;
    });
  fetched.set(file, fetching);
  return fetching;
}

/** Stylesheets apply at once; scripts wait to be imported. */
function addLink(href: string): Promise<void> {
  const link = document.createElement("link");
  if (href.endsWith(".css")) link.rel = "stylesheet";
  // WebKit does retry an import, but never a preload.
  else if (location.protocol === "file:" || !/Chrome\//.test(navigator.userAgent)) return Promise.resolve();
  else Object.assign(link, { rel: "preload", as: "script", crossOrigin: "anonymous" });
  link.href = href;
  return new Promise((resolve, reject) => {
    link.onload = () => resolve();
    link.onerror = () => {
      link.remove();
      if (link.rel === "preload") forgetPreload(href);
      reject(new Error(`${href} was not loaded`));
    };
    // An area's styles override those of the blocks, even when the blocks' came at a second try.
    if (read().blocks.includes(href)) document.querySelector("link[rel=stylesheet]")!.after(link);
    else document.head.append(link);
  });
}

/**
 * Chromium hands a failed preload to the next script with that address, so a throwaway script takes it. A script
 * that has moved to another document never runs.
 */
function forgetPreload(src: string): void {
  const script = Object.assign(document.createElement("script"), { crossOrigin: "anonymous", src });
  document.head.append(script);
  document.implementation.createHTMLDocument().adoptNode(script);
}

/** Which pages the build has made and which files each needs, and how those files are fetched. */

/** Written into index.html by the build. */
export interface Manifest {
  /** The scripts and styles that all pages share. */
  blocks: string[];
  /** The pages of an area, and what they need besides the blocks and their own script. */
  groups: { files: string[]; pages: string[] }[];
}

let manifest: Manifest | undefined;
const fetched = new Map<string, Promise<void>>();

const read = (): Manifest => (manifest ??= JSON.parse(document.getElementById("manifest")!.textContent!));

/** Undefined for an address that the build made no page for. */
export const filesOfPage = (address: string): string[] | undefined =>
  read().groups.find(({ pages }) => pages.includes(address))?.files;

/** Fetches these files and the blocks side by side. Stylesheets apply at once; scripts wait to be imported. */
export async function fetchFiles(files: string[]): Promise<void> {
  await Promise.all([...read().blocks, ...files].map(fetchOnce));
}

/** Gets the blocks ready while the user logs in. If that fails, the first page fetches them again. */
export async function prefetchBlocks(): Promise<void> {
  const script = "js/blocks.js";
  const arrived = await fetchFiles([script]).then(
    () => true,
    () => false,
  );
  if (arrived) await import(new URL(script, document.baseURI).href);
}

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

/** Scripts are preloaded because a browser never retries a module whose import failed, but does retry a preload. */
function addLink(href: string): Promise<void> {
  const link = document.createElement("link");
  if (href.endsWith(".css")) link.rel = "stylesheet";
  else if (location.protocol === "file:" || !link.relList.supports("preload")) return Promise.resolve();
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

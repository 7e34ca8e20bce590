interface Namespace {
  [name: string]: unknown;
}

/** A registry of shared objects by dotted name; `pages` holds the page classes by controller name. */
export const RezeApp = {
  pages: {} as Namespace,

  /** Creates the named namespaces if missing and returns the last one: `ns("RezeApp.pages")`. */
  ns(...names: string[]): Namespace | null {
    let reached: Namespace | null = null;
    for (const name of names) {
      reached = RezeApp as Namespace;
      const parts = name.split(".");
      if (parts[0] === "RezeApp") parts.shift();
      for (const part of parts) {
        reached[part] ||= {};
        reached = reached[part] as Namespace;
      }
    }
    return reached;
  },
};

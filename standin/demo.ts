/** `npm start` shows a believable company; the tests also get texts that try to break the screens. */
export const isDemo = process.env["STANDIN_DEMO"] === "true";

/** Seed data for the tests alone: `name: hostile(MARKUP, "福满多超市")`, or `...hostile([row], [])` for whole rows. */
export const hostile = <T>(inTests: T, inDemo: T): T => (isDemo ? inDemo : inTests);

/** Sets `window.__hacked` if a screen renders it as markup, which fails the smoke test. */
export const MARKUP = `<img src=x onerror="window.__hacked=1">`;

import type { Host } from "#screen/surface";

/** A host that is not on the screen and never goes, for a block used outside any page, as in a unit test. */
export const detachedHost: Host = {
  released: false,
  isWriting: false,
  render() {},
  onRelease() {},
  runOwned: (action) => action(),
  write: async (action) => void (await action()),
};

/** The compact build has no chain organisations. */
import TreeController from "#areas/pickers/corpPages/tree";
import { type TreeKinds, treeKinds } from "#areas/pickers/tree";

const { parentId, ...known } = treeKinds;

export default class CompactTreeController extends TreeController {
  protected override readonly kinds: TreeKinds = known;
}

/** The compact build knows no chain organisations. */
import TreeController from "#components/corpPages/tree";
import { type TreeKinds, treeKinds } from "#components/tree";

const { parentId, ...known } = treeKinds;

export default class CompactTreeController extends TreeController {
  protected override readonly kinds: TreeKinds = known;
}

/** The compact build has no area drill-down. */
import ShopingAndPlanFilterController from "#areas/pickers/pages/ShopingAndPlanFilter";

export default class ShopingAndPlanFilterPage extends ShopingAndPlanFilterController {
  protected override get hasAreas(): boolean {
    return false;
  }
}

/** The compact build walks through no areas. */
import ShopingAndPlanFilterController from "#areas/pickers/pages/ShopingAndPlanFilter";

export default class ShopingAndPlanFilterPage extends ShopingAndPlanFilterController {
  protected override get hasAreas(): boolean {
    return false;
  }
}

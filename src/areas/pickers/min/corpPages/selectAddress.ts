/** The compact build goes down to towns and caches no lists. */
import SelectAddressController from "#areas/pickers/corpPages/selectAddress";

export default class CompactSelectAddressController extends SelectAddressController {
  protected override readonly levels: readonly object[] = [
    { levelType: 1, size: 100, page: 0 },
    ...[2, 3, 4].map((levelType) => ({ levelType, size: 100 })),
  ];
  protected override readonly top = "CN";

  protected override async keep(): Promise<void> {}
}

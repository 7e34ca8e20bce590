/** The compact registry lookup searches by POST. */
import ClienteleNameDetailController from "#areas/customers/pages/clienteNameDetail";

export default class CompactClienteleNameDetailController extends ClienteleNameDetailController {
  protected override readonly method = "POST";
}

/** The compact registry lookup posts its question. */
import ClienteleNameDetailController from "#areas/customers/pages/clienteNameDetail";

export default class CompactClienteleNameDetailController extends ClienteleNameDetailController {
  protected override readonly method = "POST";
}

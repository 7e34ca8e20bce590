/** The dealer's ship-to addresses. A tap chooses the order's. */
import { html, type TemplateResult } from "lit-html";
import { getShipToAddresses, type ShipToAddress } from "#areas/ordering/order/sectionCalls";
import { type Address, addressOf } from "#areas/ordering/order/sections";
import { choiceList } from "#blocks/choice/choiceList";
import { unpaged } from "#blocks/list/source";
import { PickerPage, samePick } from "#blocks/optionPicker/pick";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

export default class AddrListPage extends PickerPage<Address, { addressData: Address }> {
  static override pageName = "addrListPage";

  private readonly list = choiceList<ShipToAddress>(this, {
    load: () => unpaged(getShipToAddresses),
    chosen: [{ id: this.query.iReceiveId }],
    row: ({ cReceiver, cMobile, cDistrct, cAddress, cReceiveZipCode }) => ({
      title: [cReceiver, cMobile].join(" "),
      lines: [[cDistrct, cAddress].join(""), cReceiveZipCode && `邮编 ${cReceiveZipCode}`],
    }),
    done: ([chosen = {}]) => this.handBack({ addressData: addressOf(chosen) }),
  });

  view(): TemplateResult {
    const add = () => openPage("pages/addr-new", samePick(this.query));
    return html`
      ${navbar({ title: "选择收货地址" })}${content(this.list.view())}
      ${bottomBar([{ text: "新增收货地址", onClick: add }])}`;
  }
}

/** A new ship-to address: it is stored for the dealer and becomes the order's. */
import type { TemplateResult } from "lit-html";
import { addShipToAddress, type ShipToAddress } from "#areas/ordering/order/sectionCalls";
import { SectionPage } from "#areas/ordering/order/sectionPage";
import { type Address, addressOf } from "#areas/ordering/order/sections";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";

interface NewAddressQuery {
  newAddress?: string;
  backUrl?: string;
}

export default class AddrNewPage extends SectionPage<
  NewAddressQuery,
  { addressData: Address },
  ShipToAddress
> {
  static override pageName = "addrNewPage";

  protected readonly form = new PickerForm<ShipToAddress>(this, {
    sections: (row, { cMobile, cReceiveZipCode }) => [
      [
        row.text("cReceiver", "收货人", { required: true, maxLength: 50 }),
        row.text("cMobile", "手机号码", {
          required: true,
          keyboard: "tel",
          error: !/^1\d{10}$/.test(cMobile ?? "") && "手机号码应为11位数字",
        }),
        row.picker("cDistrct", "所在地区", {
          required: true,
          pick: () => pick("corpPages/selectAddress", {}),
          value: ({ fullName }) => fullName.replaceAll(" ", ""),
          // The post code belongs to the former district.
          clears: ["cReceiveZipCode"],
        }),
        row.text("cAddress", "详细地址", { required: true, maxLength: 200, placeholder: "街道、门牌号" }),
        row.text("cReceiveZipCode", "邮政编码", {
          keyboard: "numeric",
          error: cReceiveZipCode && !/^\d{6}$/.test(cReceiveZipCode) && "邮政编码应为6位数字",
        }),
      ],
    ],
  });

  protected async answerOf(address: ShipToAddress) {
    return { addressData: addressOf(await addShipToAddress(address)) };
  }

  view(): TemplateResult {
    return this.formView("新增收货地址");
  }
}

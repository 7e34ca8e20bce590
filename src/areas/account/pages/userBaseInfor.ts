/** A dealer's profile on the ordering side; only the avatar can be changed. */

import { html } from "lit-html";
import { portrait, portraitSection } from "#areas/account/self";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Nullable } from "#core/nullable";
import { get } from "#core/service";
import { uploadImage } from "#phone/photos/uploadImage";
import { shell } from "#phone/shell";
import { Page } from "#screen/page";
import { refreshPage } from "#screen/stack";
import { content, fact, navbar, section } from "#screen/views";

type DealerUser = Nullable<{
  cFullName: string;
  cName: string;
  cMobile: string;
  cEmail: string;
  /** Address of the picture. */
  cUrl: string;
}>;

export default class UserBaseInforPage extends Page {
  static override pageName = "UserBaseInfor";

  private readonly user = loadedRecord(this, {
    load: async () => (await get<{ data?: DealerUser }>("HTTP_AGENT_GETUSERINFO"))?.data,
  });

  private async changePortrait(): Promise<void> {
    const stored = shell() && (await uploadImage("mf/saveAvatar"));
    if (!stored) return;
    this.user.set({ ...this.user.value, cUrl: stored.url });
    refreshPage("pages/user", { cUrl: stored.url });
  }

  view() {
    return html`${navbar({ title: "基本信息" })}${content(this.user.view((user) => this.facts(user)))}`;
  }

  private facts({ cFullName, cName, cMobile, cEmail, cUrl }: DealerUser) {
    return [
      portraitSection(portrait(cUrl ?? ""), () => this.changePortrait()),
      section("", [
        fact("姓名", cFullName),
        fact("账号", cName),
        fact("手机", cMobile),
        fact("邮箱", cEmail),
      ]),
    ];
  }
}

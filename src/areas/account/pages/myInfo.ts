/** The user's profile; only the avatar can be changed. */
import { html } from "lit-html";
import { marketArea, portrait, portraitSection } from "#areas/account/self";
import { appContext } from "#core/config";
import { get } from "#core/service";
import { readJSON, writeJSON } from "#core/storage";
import { type AuthorizationRecord, authorization, readLogin } from "#core/user";
import { isUploadingPhoto, uploadImage } from "#phone/photos/uploadImage";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { content, fact, navbar, section } from "#screen/views";

export default class MyInfoPage extends Page {
  static override pageName = "MyInfo";

  override backRule(): BackRule {
    return { action: () => goBack({ url: "pages/my", force: true }) };
  }

  private async changePortrait(): Promise<void> {
    // Don't upload two pictures at once: the earlier one might arrive last.
    if (isUploadingPhoto()) return;
    const stored = await uploadImage("HTTP_UPLOAD_FILE", undefined, "文件上传失败");
    if (!stored) return;
    keepPortrait(stored.url);
    this.render();
    const change = { userId: appContext.userId, url: stored.url };
    await get("HTTP_FENTRALOGIN_MODIFYHEADIMG", change, { showPreloader: true }).then(
      () => toast("头像修改成功", "success"),
      () => toast("头像修改失败", "error"),
    );
  }

  view() {
    const { person = {}, authority, organization } = authorization();
    const posts = organization?.[0]?.personPost ?? [];
    const names = (list: readonly (string | undefined)[]) => [...new Set(list)].filter(Boolean).join("、");
    return html`
      ${navbar({ title: "个人资料" })}
      ${content([
        portraitSection(portrait(), () => this.changePortrait()),
        section("", [
          fact("姓名", person.name),
          fact("工号", person.code),
          fact("账号", readLogin()?._A_P_userLoginName),
          fact("角色", authority?.role?.[0]?.roleName),
          fact("事业部", organization?.[0]?.organizationName),
          fact("部门", names(posts.map(({ department }) => department?.name))),
          fact("区域市场", marketArea() ?? names(posts.map((post) => post.marketAreaName))),
        ]),
      ])}`;
  }
}

/** The next login replaces these with the server's records. */
function keepPortrait(url: string): void {
  writeJSON("userInfoStr", { ...readLogin(), _A_P_userAvator: url });
  const record = readJSON<AuthorizationRecord>("personInfoStr");
  writeJSON("personInfoStr", { ...record, person: { ...record?.person, personPic: url } });
}

/** The forgotten-password page, opened from the login. */
import { type BackRule, Page } from "#screen/page";
import { openLogin } from "#session/login";
import { PasswordReset } from "#session/password/reset";

export default class ForgetPwdPage extends Page<{ username?: string }> {
  private reset = new PasswordReset(this, { username: this.query.username, leave: openLogin });

  override backRule(): BackRule {
    return { action: () => this.reset.back() };
  }

  view() {
    return this.reset.view();
  }
}

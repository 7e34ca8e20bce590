/** Never run: `npm run check` fails if one of the wrong links below compiles, or one of the right ones does not. */
import { unchecked } from "#screen/links";
import { goBack, openPage, refreshPage, reloadPage, removePage } from "#screen/stack";

export function links(id: string, fromServer: string): void {
  void openPage("pages/informationNoticeDetail", { msgId: id });
  void openPage(`pages/informationNoticeDetail?msgId=${id}`);
  void openPage("pages/myAbout");
  void openPage(unchecked(fromServer), { anything: 1 });
  void goBack({ url: "pages/informationNotice", force: true, query: { from: "home" } });

  // @ts-expect-error: no such page
  void openPage("pages/informationNoticeDetails", { msgId: id });
  // @ts-expect-error: an address of unknown origin
  void openPage(fromServer);
  // @ts-expect-error: wrong key
  void openPage("pages/informationNotice", { form: "home" });
  // @ts-expect-error: wrong key in the address
  void openPage(`pages/informationNotice?form=${id}`);
  // @ts-expect-error: a required key is missing
  void openPage("pages/informationNoticeDetail");
  // @ts-expect-error: the page takes no query
  void openPage("pages/myAbout", { id });
  // @ts-expect-error: wrong key
  void goBack({ url: "pages/informationNotice", force: true, query: { form: "home" } });
  // @ts-expect-error: an address of unknown origin
  void goBack({ url: fromServer, force: true });
  // @ts-expect-error: without `force` the address would be ignored
  void goBack({ url: "pages/home" });
  // @ts-expect-error: a plain back hands nothing over
  void goBack({ query: { id } });
  // @ts-expect-error: wrong key
  void reloadPage("pages/informationNotice", { form: "home" });
  // @ts-expect-error: a page name is no address
  refreshPage("HomePage");
  // @ts-expect-error: no such page
  removePage("pages/hom");
}

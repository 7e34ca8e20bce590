/** The persons assigned to one sign-up of a special activity. */

import { html, type TemplateResult } from "lit-html";
import { offerTerminalTypes } from "#areas/execution/filters";
import { listSignUpPersons, personShortName, type SignUpPerson } from "#areas/patrols/enrolment";
import { enrolmentFilter } from "#areas/patrols/filters";
import { listFilter } from "#blocks/filter/filter";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { allRows, unpaged } from "#blocks/list/source";
import { listSearch } from "#blocks/search/listSearch";
import type { Maybe } from "#core/nullable";
import { grouped } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface Query {
  /** The sign-up. */
  attendrId?: Maybe<string>;
  activityId?: Maybe<string>;
  activityCode?: Maybe<string>;
}

export default class VHSpecialActivityPersonPage extends Page<Query> {
  static override pageName = "VHSpecialActivityPersonController";

  private readonly filter = listFilter(this, { ...enrolmentFilter, empty: "omit" }, () =>
    this.list.reloadFromTop(),
  );
  private readonly search = listSearch(this, { placeholder: "请输入人员姓名", cancelClears: true }, () =>
    this.list.reloadFromTop(),
  );
  private readonly list: PagedList<SignUpPerson> = pagedList(this, {
    load: () => unpaged(() => this.loadPersons()),
    row: ({ personName, personCode }) => ({
      media: html`<span class="patrol-person">${personShortName({ name: personName })}</span>`,
      title: personName,
      lines: [personCode],
    }),
  });

  override pageInit(): void {
    void offerTerminalTypes(this.filter, "seniorTerminalTypeId");
  }

  /** The service takes no keyword. */
  private async loadPersons(): Promise<SignUpPerson[]> {
    const keyword = this.search.keyword.trim();
    const conditions = { attendrId: this.query.attendrId ?? "", ...this.filter.getFilterData() };
    const persons = await allRows(listSignUpPersons(conditions));
    return persons.filter(({ personName }) => (personName ?? "").includes(keyword));
  }

  view(): TemplateResult {
    const { rows, isEmpty } = this.list;
    const from = { fromPageUrl: this.page.url };
    const add = () => openPage("pages/posterminaladd?isNew=true", from);
    const assign = () => openPage("pages/posselected", { ...from, attendrId: this.query.attendrId });
    return html`
      ${navbar({ title: "参与人员", right: [{ icon: "icon-newly", label: "新增终端", onClick: add }] })}
      ${this.search.bar({ filter: this.filter, count: rows.length || isEmpty ? `共 ${grouped(rows.length)} 人` : "" })}
      ${content(this.list.view())}
      ${bottomBar([{ text: "分配", onClick: assign }])}`;
  }
}

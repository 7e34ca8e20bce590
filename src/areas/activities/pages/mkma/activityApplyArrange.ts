/** Everything that an activity has arranged, to read. */
import { html, type TemplateResult } from "lit-html";
import {
  ACCOMMODATION,
  type ArrangementKind,
  CATERING,
  CONFERENCE,
  GROUP_PHOTO,
  listArrangements,
} from "#areas/activities/arrangement";
import { arrangementCards } from "#areas/activities/arrangementView";
import { listApplicationTeam } from "#areas/activities/team/teamMember";
import { memberRow } from "#areas/activities/team/teamView";
import { loadedRecord } from "#blocks/loadedRecord";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { content, emptytip, listRow, navbar, type Part, rows, tabStrip } from "#screen/views";

interface Tab {
  name: string;
  /** Runs whenever the tab is chosen. */
  open(): void;
  view(): Part;
}

export default class ActivityApplyArrange extends Page<{ applyId?: string }> {
  private readonly tabs = [
    this.arrangementTab(CATERING, { keepsRows: true, onFailure: () => void toast("查询报错", "tips") }),
    this.arrangementTab(ACCOMMODATION, { keepsRows: true }),
    this.arrangementTab(CONFERENCE, { keepsRows: true }),
    this.teamTab(),
    this.arrangementTab(GROUP_PHOTO, { keepsRows: false }),
  ];
  private active = this.tabs[0]!;

  view(): TemplateResult {
    const tabs = this.tabs.map((tab) => ({ key: tab, text: tab.name }));
    return html`
      ${navbar({ title: "查看安排" })}
      ${tabStrip(tabs, this.active, (tab) => this.choose(tab))}
      ${content(this.active.view())}`;
  }

  private choose(tab: Tab): void {
    this.active = tab;
    tab.open();
    this.render();
  }

  private arrangementTab(
    kind: ArrangementKind,
    settings: { keepsRows: boolean; onFailure?: () => void },
  ): Tab {
    const { keepsRows, onFailure } = settings;
    const list = loadedRecord(this, { load: () => listArrangements(kind, this.query.applyId), onFailure });
    return {
      name: kind.name,
      open() {
        if (!keepsRows || !list.value?.length) void list.load();
      },
      view: () => list.view((arranged) => arrangementCards(kind, arranged)),
    };
  }

  private teamTab(): Tab {
    const team = loadedRecord(this, { load: () => listApplicationTeam(this.query.applyId) });
    return {
      name: "推广团队",
      open: () => void team.load(),
      view: () =>
        team.view((members) => (members.length ? rows(members.map(memberRow).map(listRow)) : emptytip())),
    };
  }
}

/** One tab of the participants page: all participants of a type, searched by name without a request. */
import {
  type ApplyParticipant,
  CUSTOMER,
  deleteParticipant,
  hasSigned,
  listParticipants,
  type ParticipantType,
  signInParticipant,
} from "#areas/activities/participants/participant";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { type ListSearch, listSearch } from "#blocks/search/listSearch";
import type { Host } from "#screen/page";
import { type RowOptions, tag } from "#screen/views";

interface Settings {
  type: ParticipantType;
  label: string;
  applyId?: string;
  /** What a tap on a row does, if anything. */
  open?: (participant: ApplyParticipant) => void;
}

export class ParticipantTab {
  readonly search: ListSearch;
  readonly list: PagedList<ApplyParticipant>;
  private request?: Promise<ApplyParticipant[]>;
  /** Regardless of the search. */
  private count?: number;

  constructor(
    private readonly host: Host,
    private readonly settings: Settings,
  ) {
    this.search = listSearch(host, { placeholder: `请输入${settings.label}名称` }, () =>
      this.search.keyword ? this.list.reloadFromTop() : this.list.refresh(),
    );
    this.list = pagedList(host, {
      load: () => unpaged(() => this.matching()),
      pull: () => this.forget(),
      onFailure: () => this.forget(),
      row: (participant) => this.row(participant),
      actions: (participant) => [
        { text: "删除", kind: "danger", onClick: () => this.change(() => deleteParticipant(participant)) },
      ],
    });
  }

  get title(): string {
    return this.count === undefined ? this.settings.label : `${this.settings.label}（${this.count}）`;
  }

  private forget(): void {
    this.request = undefined;
  }

  private async matching(): Promise<ApplyParticipant[]> {
    this.request ??= listParticipants(this.settings.type, this.settings.applyId);
    const { request } = this;
    const all = await request;
    if (request === this.request) this.count = all.length;
    return all.filter((participant) => this.nameOf(participant).includes(this.search.keyword));
  }

  private nameOf({ customerName, personName }: ApplyParticipant): string {
    return (this.settings.type === CUSTOMER ? customerName : personName) ?? "";
  }

  private row(participant: ApplyParticipant): RowOptions {
    const { open } = this.settings;
    const contact = [participant.customerLinkman, participant.customerMobile ?? participant.personPhone];
    const signIn = { text: "签到", onClick: () => this.change(() => signInParticipant(participant)) };
    return {
      title: this.nameOf(participant),
      lines: [contact.filter(Boolean).join(" "), participant.marketName ?? participant.departmentName],
      onClick: open && (() => open(participant)),
      ...(hasSigned(participant) ? { after: tag("已签到", "green") } : { button: signIn }),
    };
  }

  private change(send: () => Promise<unknown>): void {
    void this.host.write(async () => {
      await send();
      void this.list.refresh();
    });
  }
}

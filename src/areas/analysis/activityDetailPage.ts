/** The detail pages of terminal activities, which show one activity type at a time. */
import { AnalysisDetailCommon } from "#areas/analysis/detailPage";
import { actTerminal } from "#areas/analysis/subjects";
import { getRows } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { type Nullable, namedRows } from "#core/nullable";
import { currentOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { pickOne } from "#screen/pickers";
import { emptytip, formRow, type Part, section } from "#screen/views";

/**
 * Adds a choice of activity type to the detail page it extends. Once the types are loaded, the
 * first one is chosen without asking; each choice goes into `busiProperty`, which the inherited
 * request sends as its filter, and then reloads the figures. Without a chosen type no figures are
 * requested, and a tip takes their place.
 */
type ActivityType = Nullable<{ id: string; name: string }>;
const NO_TYPE = "请配置活动类型";

export abstract class ActivityDetailPage extends AnalysisDetailCommon {
  protected readonly subject = actTerminal;
  private type?: ActivityType;

  private readonly types = loadedRecord(this, {
    load: async () => {
      const filter = this.isEntry
        ? { search_EQ_organization: currentOrganization().organizationId }
        : undefined;
      return getRows<ActivityType>("HTTP_VH_ACTIVITY_GETTYPE", filter);
    },
    // An empty list leaves `first` undefined, so it ends in the same tip as a type without id or
    // name.
    onLoad: ([first]) => {
      if (first?.id && first.name) this.choose(first);
      else void toast(NO_TYPE, "tips");
    },
  });

  private choose(type: ActivityType): void {
    this.type = type;
    // Has to be set before `reload`, because the inherited load reads the filter as soon as it
    // starts.
    this.busiProperty = { applyType: type.id };
    this.reload();
  }

  private async pick(types: ActivityType[]): Promise<void> {
    const options = namedRows(types).map(({ id, name }) => ({ value: id, text: name }));
    const id = await pickOne(options, { title: "活动类型", value: this.type?.id });
    const type = types.find((one) => one.id === id);
    // Compares the objects, not their ids: picking the current type again changes nothing and
    // saves a request.
    if (id && type && type !== this.type) this.choose(type);
  }

  protected override reload(): void {
    if (this.type) super.reload();
    else this.render();
  }

  protected override body(): Part {
    return this.types.view((types) => {
      const onClick = () => void this.pick(types);
      const row = formRow({ label: "活动类型", field: this.type?.name, id: "showActType", onClick });
      // The row depends on the list, not on the choice, so a user can still pick a type when none
      // was chosen at first.
      return [
        types.length > 0 ? section("", row) : "",
        this.type ? super.body() : emptytip({ text: NO_TYPE }),
      ];
    });
  }
}

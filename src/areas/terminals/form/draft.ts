/**
 * What the terminal form holds, and how districts, map places and duplicates change it. No markup, no requests.
 *
 *     new ── takeOver ──▶ takenOver ── another place, noDuplicate, decline ──▶ new
 *     edit: a stored terminal, opened from its page
 */
import { fileChanges } from "#areas/terminals/attachment";
import {
  archiveCode,
  type DistrictLists,
  type DistrictSelection,
  districtOf,
  districtProblem,
  isMunicipality,
  type MapDistrict,
  resolveMapDistrict,
} from "#areas/terminals/form/district";
import type { Terminal, TerminalAttachments, TerminalSupplier } from "#areas/terminals/terminal";
import { isPresent, type Maybe, type Nullable } from "#core/nullable";
import { asText, isBlank } from "#core/texts";
import { fieldsOf } from "#core/utils";

export interface FormUser {
  organizationId?: string;
  personId?: string;
  /** The city unit that a new terminal starts with. */
  marketArea?: { id?: string; name?: string };
  /** Set for a dealer's staff, who see and change only the supplier rows of their own dealer. */
  dealer?: { id?: string };
}

export type MapPlace = MapDistrict &
  Nullable<{ lng: number | string; lat: number | string; address: string; name: string }> & {
    /** The terminal on file, if the user picked one of those. */
    backTerminalList?: Maybe<object>;
  };

/** What the page does after a place was picked, in this order. */
export interface PlaceOutcome {
  alert?: string;
  toast?: string;
  checksDuplicate?: boolean;
}

type Control = "district" | "address" | "map" | "name" | "channel";

const CHAIN = ["parentId", "parentCode", "parentName"] as const;
const CONTACT = ["contictsPerson", "contictsPhone"] as const;
const CHANNEL = ["canalTypeId", "canalTypeName", "seniorTerminalTypeId", "seniorTerminalTypeName"] as const;
const SECOND_TYPE = ["secondaryTerminalTypeId", "secondaryTerminalTypeName"] as const;
const PAPERS = ["businessName", "socioCreditCode", "remark", "headPhoto"] as const;

export const newSupplier = (): TerminalSupplier => ({ persistStatus: "new" });
export const hasPosition = ({ latitude, longitude }: Terminal): boolean =>
  Boolean(Number(latitude) && Number(longitude));
export const suppliersOf = ({ terminalSuppliers }: Terminal): TerminalSupplier[] =>
  (terminalSuppliers ?? []).filter(isPresent);
const asStored = (rows: TerminalSupplier[]) => rows.map((row) => ({ ...row, persistStatus: "upd" }));

export class TerminalDraft {
  state: "new" | "edit" | "takenOver" = "new";
  /** The stored terminal that a save changes. A new one is known only after a save without an answer. */
  posDTO?: Terminal;
  district?: DistrictSelection;
  /** Its supplier rows that the form doesn't show. */
  myTerminalSuppliers: TerminalSupplier[] = [];
  /** The terminal on file that was last picked on the map. */
  existing?: Terminal;
  /** The attachment groups of a terminal that has none yet. */
  private originGroup: TerminalAttachments[] = [];
  /** The query for which no terminal was on file. */
  private freeQuery?: string;
  private readonly locked = new Set<Control>();

  constructor(
    /** The form's values; changed in place. */
    readonly fields: Terminal,
    readonly user: FormUser,
    /** The standalone page locks nothing of a stored terminal, and never goes back to "new". */
    readonly isStandalone = false,
  ) {}

  get isNew(): boolean {
    return this.state === "new";
  }

  /** A locked edit only fills in what the terminal lacks. */
  get isLockedEdit(): boolean {
    return this.state === "edit" && !this.isStandalone;
  }

  get suppliers(): TerminalSupplier[] {
    return suppliersOf(this.fields);
  }

  /** The terminal on file whose suppliers the form lists: a category that one of them has already is refused. */
  get onFile(): Terminal | undefined {
    const takenOver = this.state === "takenOver" && !this.isStandalone ? this.posDTO : undefined;
    return takenOver ?? this.existing;
  }

  isLocked(control: Control): boolean {
    return this.locked.has(control);
  }

  /* ---------- Opening ---------- */

  startNew(district?: DistrictSelection): void {
    this.district = district;
    this.fields.terminalSuppliers = [newSupplier()];
    this.useOwnMarketArea();
  }

  startEdit(record: Terminal): void {
    const { fields, user } = this;
    Object.assign(fields, structuredClone(record));
    this.state = "edit";
    this.posDTO = record;
    this.district = districtOf(record);
    const isShown = ({ customerId }: TerminalSupplier) =>
      !this.isStandalone && (!user.dealer || asText(customerId) === asText(user.dealer.id));
    this.myTerminalSuppliers = suppliersOf(record).filter((row) => !isShown(row));
    fields.terminalSuppliers = asStored(suppliersOf(record).filter(isShown));
    if (this.isStandalone) this.useOwnMarketArea();
    else this.lockFilled("district", "address", "map", "name", "channel");
  }

  /** Takes the groups that every terminal can have, unless the form has a stored terminal's own. */
  offerGroups(groups: TerminalAttachments[]): void {
    this.originGroup = groups;
    if (!this.fields.terminalAttachGroupDtos?.length)
      this.fields.terminalAttachGroupDtos = structuredClone(groups);
  }

  /* ---------- The place ---------- */

  chooseDistrict(district: DistrictSelection): void {
    const hasMoved = this.district !== undefined && String(this.district.ids) !== String(district.ids);
    if (hasMoved && !this.isLockedEdit) {
      this.leaveTakenOver();
      this.clearPlace();
    }
    this.district = district;
  }

  takePlace(place: MapPlace, lists: DistrictLists): PlaceOutcome {
    const { lng, lat, address, name, cityname, adname, backTerminalList } = place;
    if (!lng || !lat) return {};
    Object.assign(this.fields, { longitude: lng, latitude: lat });
    if (this.isLockedEdit) return {};
    if (address !== this.fields.address || name !== this.fields.name) this.leaveTakenOver();
    Object.assign(this.fields, { address, name });
    if (this.isStandalone || this.isLocked("name")) this.lockFilled("name");
    this.existing = undefined;
    if (!this.district) return {};

    const isUnknown = isMunicipality(cityname) && lists.counties.length === 0;
    const found = resolveMapDistrict(this.district, place, lists);
    // In a city without counties, such as 东莞, the place belongs to the chosen district.
    const district = found ?? (isUnknown || !adname ? this.district : undefined);
    if (!district) return this.refuse(place);
    this.district = district;
    if (!this.isStandalone && backTerminalList && !Array.isArray(backTerminalList))
      this.existing = backTerminalList;
    return { checksDuplicate: true, ...(isUnknown && { toast: "直辖市缓存为空，请重新操作" }) };
  }

  /** Ends a take-over at once when the place changes, as the check for duplicates that follows may fail. */
  private leaveTakenOver(): void {
    if (this.state !== "takenOver") return;
    this.undoTakeOver();
    if (this.suppliers.length === 0) this.fields.terminalSuppliers = [newSupplier()];
  }

  private refuse(place: MapPlace): PlaceOutcome {
    const { cityname } = place;
    const adname = place.adname ?? "";
    const missing = `行政区划档案中不存在-编码为：${archiveCode(place)}的'${adname}'档案，`;
    if (this.isStandalone) {
      const alert = `${missing}请手动选择和'${adname}'相符的行政区域，或者请联系管理员！`;
      return { alert, checksDuplicate: isMunicipality(cityname) };
    }
    this.clearPlace();
    return { alert: `${missing}或者请联系管理员，进行档案维护！` };
  }

  private clearPlace(): void {
    this.clear("address", "name", "latitude", "longitude");
    this.existing = undefined;
    this.locked.delete("name");
  }

  /* ---------- Duplicates ---------- */

  /** Undefined until there are a district, an address and a name. */
  duplicateQuery(): object | undefined {
    const { address, name } = this.fields;
    const [provinceName, cityName, countyName] = this.district?.names ?? [];
    if ([provinceName, address, name].some(isBlank)) return undefined;
    const { organizationId, personId } = this.user;
    return { organizationId, personId, provinceName, cityName, countyName, address, name };
  }

  /** Whether the check has ruled out that this terminal is on file. */
  get isRuledOut(): boolean {
    return this.freeQuery !== undefined && this.freeQuery === JSON.stringify(this.duplicateQuery());
  }

  noDuplicate(): void {
    this.freeQuery = JSON.stringify(this.duplicateQuery());
    if (!this.isStandalone) this.undoTakeOver();
  }

  decline(): void {
    this.undoTakeOver();
    this.clear("name");
    this.existing = undefined;
  }

  takeOver(found: Terminal): void {
    this.undoTakeOver();
    const { fields } = this;
    const isOwn = asText(found.organizationId) === asText(this.user.organizationId);
    const copy = (keys: readonly (keyof Terminal)[]) => Object.assign(fields, fieldsOf(found, keys));
    if (found.canalTypeId) copy(CHANNEL);
    if (found.secondaryTerminalTypeId) copy(SECOND_TYPE);
    if (found.parentId) copy(CHAIN);
    if (!hasPosition(fields)) copy(["latitude", "longitude"]);
    copy([...PAPERS, ...(isOwn ? CONTACT : [])].filter((key) => found[key]));
    copy(["terminalGradeId"]);
    this.takeAttachments(found);
    this.takeSuppliers(suppliersOf(found), this.isStandalone && isOwn);
    this.state = "takenOver";
    this.posDTO = found;
    if (!this.isStandalone) this.lockFilled("name", "channel");
  }

  /** Files that the user has added to the form move into the found terminal's groups. */
  private takeAttachments({ terminalAttachGroupDtos: groups }: Terminal): void {
    if (!groups?.length) return;
    const added = fileChanges([], this.fields.terminalAttachGroupDtos);
    this.fields.terminalAttachGroupDtos = structuredClone(groups).map((group) => {
      const own = added.filter(({ attachGroupId }) => asText(attachGroupId) === asText(group.id));
      return own.length ? { ...group, list: [...(group.list ?? []), ...own] } : group;
    });
  }

  private takeSuppliers(rows: TerminalSupplier[], areShown: boolean): void {
    this.myTerminalSuppliers = areShown ? [] : rows;
    if (areShown && rows.length) this.fields.terminalSuppliers = asStored(rows);
  }

  /** Empties all that came from the stored terminal, so that it isn't saved into another one. */
  private undoTakeOver(): void {
    if (this.isNew) return;
    this.clear(...CHANNEL, ...SECOND_TYPE, ...CHAIN, ...CONTACT, ...PAPERS, "terminalGradeId");
    this.fields.terminalAttachGroupDtos = structuredClone(this.originGroup);
    this.fields.terminalSuppliers = this.suppliers.filter(({ id }) => !id);
    this.myTerminalSuppliers = [];
    this.posDTO = undefined;
    this.state = "new";
    if (!this.isStandalone) this.locked.clear();
  }

  /** The control of a missing value stays usable, or the form could never be saved. */
  private lockFilled(...controls: Control[]): void {
    const { fields, district } = this;
    const isFilled = {
      district: district !== undefined && !districtProblem(district),
      address: !isBlank(fields.address),
      map: hasPosition(fields),
      name: !isBlank(fields.name),
      channel: !isBlank(fields.canalTypeId),
    };
    for (const control of controls) {
      if (isFilled[control]) this.locked.add(control);
      else this.locked.delete(control);
    }
  }

  private useOwnMarketArea(): void {
    const { id, name } = this.user.marketArea ?? {};
    if (id) Object.assign(this.fields, { cityMarketId: id, cityMarketName: name });
  }

  private clear(...keys: (keyof Terminal)[]): void {
    for (const key of keys) this.fields[key] = null;
  }
}

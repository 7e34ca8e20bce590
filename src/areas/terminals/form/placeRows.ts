/** District, address and name of the terminal form: the rows that say where a terminal is, and so find duplicates. */
import { html } from "lit-html";
import {
  cityOnMap,
  districtLists,
  districtProblem,
  districtText,
  setDistrictStore,
} from "#areas/terminals/form/district";
import { hasPosition, type TerminalDraft } from "#areas/terminals/form/draft";
import { findDuplicate, type Terminal } from "#areas/terminals/terminal";
import { pick } from "#blocks/optionPicker/pick";
import type { Rows, Section } from "#blocks/pickerForm/pickerForm";
import { ServiceError, whileWaiting } from "#core/service";
import { locateUser } from "#phone/map/locate";
import type { Point } from "#phone/map/point";
import { globalPosition } from "#phone/position";
import { alert, confirm, toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import { imgFullUri } from "#screen/helpers";
import { askLayer } from "#screen/layer";
import type { Page } from "#screen/page";

const NO_POSITION = "请通过地图重新获取位置!";

export class PlaceRows {
  /** Where the map opens; without it the user finds the place by hand. */
  private start?: Point;
  /** The check of what was typed last, while it runs. */
  private typedCheck?: Promise<boolean>;
  private checkCount = 0;
  /** Settles when the user comes back from choosing another place. */
  private picking?: Promise<unknown>;

  constructor(
    private readonly page: Page<object>,
    private readonly draft: TerminalDraft,
    /** Removes the photos taken so far, when the form turns to another terminal. */
    private readonly dropPhotos: () => void,
  ) {}

  async locate(): Promise<void> {
    const position = await locateUser();
    if (position) globalPosition.update(position);
    this.start = position;
  }

  rows(row: Rows<Terminal>): Section["rows"] {
    const { draft } = this;
    const { district, fields } = draft;
    const onCommit = () => draft.isNew && this.checkTyped();
    const needsPosition = draft.isLockedEdit && !draft.isLocked("map");
    const map = { icon: "place", label: "地图选点", onClick: () => this.pickPlace() };
    return [
      row.picker({ get: () => district, set() {} }, "省市区", {
        required: true,
        error: district && districtProblem(district),
        readOnly: draft.isLocked("district"),
        text: districtText(district).trim(),
        pick: () => this.pickDistrict(),
      }),
      row.text("address", "详细地址", {
        required: true,
        error: !hasPosition(fields) && NO_POSITION,
        readOnly: draft.isLocked("address"),
        button: draft.isLockedEdit ? undefined : map,
        onCommit,
      }),
      needsPosition &&
        row.picker("latitude", "地图位置", {
          required: NO_POSITION,
          text: hasPosition(fields) ? "已获取" : "",
          pick: () => this.pickPlace(),
        }),
      row.text("name", "终端名称", { required: true, readOnly: draft.isLocked("name"), onCommit }),
    ];
  }

  private async pickDistrict(): Promise<undefined> {
    const picking = pick("corpPages/selectAddress", {});
    this.picking = picking;
    const answer = await picking;
    if (!answer?.fullName) return;
    const district = { ids: answer.value.slice(0, 3), names: answer.fullName.split(" ").slice(0, 3) };
    this.move(() => this.draft.chooseDistrict(district));
    if (this.draft.isNew) await this.uniqueCheck();
  }

  private async pickPlace(): Promise<undefined> {
    const { draft, start, page } = this;
    const { district } = draft;
    if (!district) return void toast("请输入省市区", "error");
    const problem = districtProblem(district);
    if (problem) return void toast(problem, "tips");
    // Load the counties before the map opens: if that fails, the user hasn't chosen a place in vain.
    const lists = await whileWaiting(() => districtLists(district));
    const picking = pick("pages/mapplus", {
      fromPageUrl: page.page.url,
      isAdjust: !start,
      district: cityOnMap(district),
      county: district.names[2],
      posName: draft.fields.name ?? "",
      lng: start?.longitude,
      lat: start?.latitude,
      isNew: String(draft.isNew),
      distance: 600,
    });
    this.picking = picking;
    const place = await picking;
    if (!place) return;
    const outcome = this.move(() => draft.takePlace(place, lists));
    if (outcome.alert) alert(outcome.alert);
    if (outcome.toast) void toast(outcome.toast, "error");
    if (outcome.checksDuplicate) await this.uniqueCheck();
  }

  /** Changes the place. If that ends a take-over, the photos go, as they show the former shop. */
  private move<T>(change: () => T): T {
    const { draft } = this;
    const before = draft.posDTO;
    const outcome = change();
    if (before && !draft.posDTO) this.dropPhotos();
    if (draft.district) setDistrictStore(draft.district);
    this.page.render();
    return outcome;
  }

  /** Locks the page until the check has ended, as its answer decides which terminal the form is about. */
  private async uniqueCheck(): Promise<void> {
    await this.page.write(() => this.check());
  }

  /** Doesn't lock the page, as the user is typing on in the next field. Only a save waits for the check (`isFree`). */
  private checkTyped(): void {
    const check = this.check().finally(() => {
      if (this.typedCheck === check) this.typedCheck = undefined;
    });
    this.typedCheck = check;
  }

  /** False if the check that was still running has found a terminal or failed; the user has been told. */
  async isFree(): Promise<boolean> {
    return (await this.typedCheck) ?? true;
  }

  private async check(): Promise<boolean> {
    const query = this.draft.duplicateQuery();
    if (!query) return true;
    const number = ++this.checkCount;
    const isOutdated = () =>
      number !== this.checkCount || JSON.stringify(query) !== JSON.stringify(this.draft.duplicateQuery());
    try {
      const found = await findDuplicate(query);
      // The user may be choosing another place meanwhile. A take-over would write that place into the found terminal.
      await this.picking;
      // What has been typed since has a check of its own.
      if (isOutdated()) return true;
      await this.settle(found);
      return !found;
    } catch (failure) {
      if (failure instanceof ServiceError && failure.text) confirm(failure.text);
      else report(failure);
      return false;
    }
  }

  /** Shows which terminal the form is about from now on. */
  private async settle(found?: Terminal): Promise<void> {
    const { draft } = this;
    const before = draft.posDTO;
    if (!found) draft.noDuplicate();
    else if (draft.isStandalone || (await offerTakeOver(found))) draft.takeOver(found);
    else draft.decline();
    if (draft.posDTO !== before && (before || found?.headPhoto)) this.dropPhotos();
    this.page.render();
  }
}

/** If a push closes the question by opening another page, it is asked again afterwards: only its buttons answer it. */
async function offerTakeOver(found: Terminal): Promise<boolean> {
  return (await askTakeOver(found)) ?? offerTakeOver(found);
}

const askTakeOver = ({ headPhoto, name, address }: Terminal) =>
  askLayer<boolean>({
    kind: "box",
    id: "choseTerminalType",
    className: "popup-alert take-over",
    closeByBackdrop: false,
    onBackKey: () => {},
    view: (answer) => html`
      <h2 class="close1-title">该终端已存在</h2>
      <div class="take-over-terminal">
        ${headPhoto ? html`<img src=${imgFullUri(headPhoto)} alt="门头照" />` : ""}
        <b>${name}</b>
        <span>${address}</span>
      </div>
      <div class="dialog-buttons">
        <button type="button" class="dialog-button" id="cancelChose" @click=${() => answer(false)}>不是，另建终端</button>
        <button type="button" class="dialog-button dialog-button-strong" id="rightChose" @click=${() => answer(true)}>就是这家</button>
      </div>`,
  });

/**
 * How the forms create a retailer, an application or a prospect: once. If a lost save has created it, it takes the
 * changes made since.
 */
import {
  type CustomerQuery,
  type CustomerRecord,
  createApplication,
  createCustomer,
  createProspect,
  getCustomer,
  listApplications,
  listCustomers,
  listProspects,
  updateOnce,
} from "#areas/customers/customer";
import { isFreeState, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { sendChange } from "#blocks/changedRecord";
import type { LostSaves } from "#core/lostSaves";
import { NewRecords } from "#core/newRecords";
import type { Received } from "#core/nullable";

const KINDS = {
  retailer: {
    list: (query: CustomerQuery) =>
      listCustomers({ ...query, search_dataType: "all", "search_EQ_channelType.code": "02" }),
    create: createCustomer,
  },
  application: { list: listApplications, create: createApplication },
  prospect: { list: listProspects, create: createProspect },
};

const NEWEST: CustomerQuery = {
  search_type: "1",
  search_EQ_isEnable: "1",
  search_EQ_isFrozen: "0",
  sort: "ts,desc",
};

const ENTERED = (
  "name channelTypeId marketAreaId parentCustomerId saleCustomerId provinceId cityId countyId townId detailAddr " +
  "linkman mobile ext01 workmoney storeper"
).split(" ");

export class CustomerCreation {
  private readonly newest = new NewRecords<CustomerRecord>(
    async () => (await KINDS[this.kind].list(NEWEST).fetchPage(0)).rows ?? [],
    getCustomer,
  );

  constructor(
    private readonly kind: keyof typeof KINDS,
    private readonly lost: LostSaves<CustomerRecord>,
  ) {}

  /** Call it when the form opens for a new record. */
  open(): Promise<void> {
    return this.newest.remember();
  }

  async create(record: CustomerRecord): Promise<Received<CustomerRecord>> {
    const stored = await this.newest.find(this.lost, { fields: ENTERED, listed: ["name"] });
    if (!stored) return sendChange(this.lost, record, KINDS[this.kind].create);
    if (this.kind === "application") refuseIfSubmitted(!isFreeState(stored.state));
    return updateOnce(this.lost, { ...stored, ...record, id: stored.id, persistStatus: "upd" }, stored);
  }
}

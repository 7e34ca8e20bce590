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
  writtenBy,
} from "#areas/customers/customer";
import { isSubmitted, refuseIfSubmitted } from "#blocks/approval/approvalStart";
import { sendChange } from "#blocks/changedRecord";
import { rowsOf } from "#blocks/list/source";
import type { LostSaves } from "#core/lostSaves";
import { NewRecords } from "#core/newRecords";
import type { Received } from "#core/nullable";
import { person } from "#core/user";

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

export class CustomerCreation {
  private readonly newest = new NewRecords<CustomerRecord>(
    async () => (await KINDS[this.kind].list(NEWEST).fetchPage(0)).rows ?? [],
    async (id) => {
      const stored = await getCustomer(id);
      // Two people may enter the same shop alike. Only its pictures or its owner tell whose record it is.
      const isKnown = rowsOf(stored?.customerAttachs).length > 0 || stored?.ownerId === person().id;
      return isKnown ? stored : undefined;
    },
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
    const stored = await this.newest.find(this.lost, {
      fields: writtenBy(record),
      lists: { customerAttachs: ["fileUrl", "fileId"] },
      listed: ["name"],
    });
    if (!stored) return sendChange(this.lost, record, KINDS[this.kind].create);
    if (this.kind === "application") refuseIfSubmitted(isSubmitted(stored.state));
    return updateOnce(this.lost, { ...stored, ...record, id: stored.id, persistStatus: "upd" });
  }
}

/**
 * How an area adds to the stand-in. Every file below `standin/areas/` is loaded, so there is nothing to register:
 * write `standin/areas/<area>/<anything>.ts` and call `provide`. `areas/customers/transfers.ts` is a full example.
 *
 *     declare module "#standin/engine" {
 *       interface Tables {
 *         refunds: Row[]; // lets the compiler check the table's name everywhere
 *       }
 *     }
 *
 *     provide({
 *       tables: { refunds },
 *       services: [list(listKey, "refunds"), save(saveKey, "refunds")],
 *       rows: { templates: [template({ … })] },
 *       bills: [{ process: "refund_apply", name: "退票申请", table: "refunds", about, submitted: () => ({ by: "sales" }) }],
 *       tiles: [{ id: "411", name: "退票申请", icon: "icon-workbench_refund", url: "pages/…", sections: { salesman: "办公" } }],
 *     });
 */
import type { Row, Service, TableName, Tables } from "#standin/engine";

export interface Provision {
  /** New tables with their seed rows. Each server gets a copy, and a fresh one at every reset. */
  tables?: Partial<Tables>;
  /** More seed rows for tables owned elsewhere: `templates`, `pickerOptions`, `archives`, `files` … */
  rows?: Partial<Tables>;
  /** See `#standin/engine`. Two services for the same request are an error. */
  services?: Service[];
  bills?: BillKind[];
  tiles?: Tile[];
  /** The table in which a template's reference fields look up their names, by reference code. */
  references?: Record<string, TableName>;
  /** Runs once, when all seed rows are there, for seeds that depend on other areas'. */
  afterLoad?: (seeds: Tables) => void;
}

/** Bills that go through the workflow: they show in the inbox, and their state follows each decision. */
export interface BillKind {
  /** The process definition key. */
  process: string;
  name: string;
  table: TableName;
  /** The field that the app sends as `bussinessNo`; "id" by default. */
  idField?: string;
  /** The field that inbox cards and messages open the bill by, where that isn't `idField`. */
  linkField?: string;
  /** The field that holds 0 free, 1 in approval, 2 passed or 3 rejected; "state" by default. */
  stateField?: string;
  /** The bill's summary line in the inbox. */
  about: (bill: Row) => string;
  /** Further effects of a new state. */
  settle?: (bill: Row, state: number, tables: Tables) => void;
  /** Gives each seed row that isn't free a flow in the row's state. Return nothing to skip a row. */
  submitted?: (bill: Row, index: number) => Submission | undefined;
}

interface Submission {
  /** A demo account's login or a person's `userId`. The bills of "sales" go to "branch", then to "region". */
  by: string;
  /** How many approvers have agreed so far; none by default. */
  approvals?: number;
  /** The bill's number, if it isn't in `code`. */
  code?: string;
  busiBillParam?: string;
  /** The submitter's comment, where it says more than that the bill was submitted. */
  comment?: string;
  /** When it was submitted; at its `creationTime` by default. */
  time?: number;
}

/** "manager" is the menu of the accounts branch, region and manager. */
export type Menu = "salesman" | "manager" | "patrol" | "dealer";

/** A tile of the home page. One with the id of a standard tile (`areas/home/menu.ts`) replaces that in place. */
export interface Tile {
  /** The module id, without "APP". */
  id: string;
  name: string;
  icon: string;
  url: string;
  /** Other pages for some roles, by role id; a role with "" doesn't get the tile. */
  urlOfRole?: Record<string, string>;
  /** The heading it stands under, in each menu that has it. An unknown heading starts a new section; the home shows four. */
  sections: Partial<Record<Menu, string>>;
  /** Shown in this business unit only. */
  organizationCode?: string;
}

const provisions: Provision[] = [];

export const provide = (provision: Provision): void => void provisions.push(provision);

/** What all files have provided. Complete only after loading: read it inside functions, not at import. */
export const provided = {
  get all(): readonly Provision[] {
    return provisions;
  },
  get bills(): BillKind[] {
    return provisions.flatMap(({ bills = [] }) => bills);
  },
  get tiles(): Tile[] {
    return provisions.flatMap(({ tiles = [] }) => tiles);
  },
  get references(): Record<string, TableName> {
    return Object.assign({}, ...provisions.map(({ references }) => references));
  },
};

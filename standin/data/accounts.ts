/**
 * Who can log in, every one with the password "demo". What an account may do follows from its posts: each is
 * a role held in a market area (a city unit, a branch, a region) or in a whole business unit.
 */
import { customers } from "#standin/data/customers";
import { persons } from "#standin/data/organization";

export const ROLES = {
  salesman: { roleId: "role1", roleCode: "0001", roleName: "业务员", roleType: "01" },
  branchManager: { roleId: "role2", roleCode: "0002", roleName: "办事处经理", roleType: "02" },
  regionManager: { roleId: "role3", roleCode: "0003", roleName: "大区经理", roleType: "02" },
  salesManager: { roleId: "role5", roleCode: "0005", roleName: "销售总经理", roleType: "03" },
  dealer: { roleId: "role13", roleCode: "G13", roleName: "经销商", roleType: "01" },
  patrol: { roleId: "role9", roleCode: "G09", roleName: "巡查专员", roleType: "09" },
  // Where someone holds several posts, "G" and the post's code say which role belongs to which.
  representative: { roleId: "role7", roleCode: "G07", roleName: "客户代表", roleType: "01" },
  officeHead: { roleId: "role4", roleCode: "G03", roleName: "办事处主任", roleType: "02" },
};

export interface Post {
  role: keyof typeof ROLES;
  /** The code of a market area or a business unit. */
  area: string;
}

/** The owner of a dealership is none of the company's people. */
const [firm] = customers;
const dealer = {
  id: `person${firm!.code}`,
  code: firm!.code,
  name: firm!.linkman,
  userId: `user${firm!.code}`,
  phone: firm!.mobile,
  ownerCustomerId: firm!.id,
  ownerCustomerName: firm!.name,
};

export const accounts = [
  account("sales", "021201011", [{ role: "salesman", area: "0212010101" }]),
  account("branch", "021201010", [{ role: "branchManager", area: "02120101" }]),
  account("region", "0212010", [{ role: "regionManager", area: "021201" }]),
  account("manager", "0212020", [{ role: "salesManager", area: "0212" }]),
  account("patrol", "021201022", [{ role: "patrol", area: "0212010101" }]),
  accountOf("dealer", dealer, [{ role: "dealer", area: "0212010101" }]),
  account("multi", "021202011", [
    { role: "representative", area: "0212010101" },
    { role: "officeHead", area: "02120101" },
    { role: "representative", area: "0215010202" },
    { role: "patrol", area: "0216020202" },
  ]),
  // The platform refuses the first login until the password is changed.
  account("fresh", "021201012", [{ role: "salesman", area: "0212010102" }], { mustChange: "50010" }),
  account("bound", "021201021", [{ role: "salesman", area: "0212010201" }]),
];

/** Phones that accounts are bound to; `bound` is used on another one than yours. */
export const devices = [{ id: "device1", appUserId: "user021201021", uuid: "another-phone" }];

/** An area may add an account that needs no seeded work of its own, with `rows: { accounts }`. */
export function account(login: string, code: string, posts: Post[], more: { mustChange?: string } = {}) {
  const { id, name, userId } = persons.find((person) => person.code === code)!;
  const phone = `138${code.padEnd(8, "0").slice(-8)}`;
  return accountOf(login, { id, code, name, userId, phone }, posts, more);
}

interface Person {
  id: string;
  code: string;
  name: string;
  userId: string;
  phone: string;
  /** Set for a dealer and his staff. */
  ownerCustomerId?: string;
  ownerCustomerName?: string;
}

function accountOf(login: string, person: Person, posts: Post[], more: { mustChange?: string } = {}) {
  return {
    id: person.userId,
    login,
    password: "demo",
    mustChange: more.mustChange,
    person: { personPic: "", ...person },
    posts,
    /** Role, business unit and market area that the user last chose; without a choice there is only one. */
    choice: undefined as { role: string; organization: string; marketAreaId?: string } | undefined,
  };
}

/** Who visits outlets, writes reports and is warned about them. */
export const staff = accounts.filter(({ person }) => !person.ownerCustomerId);

/** The person behind the account "sales", who owns most seeded bills. */
export const salesman = accounts.find(({ login }) => login === "sales")!.person;

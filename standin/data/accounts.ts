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

const dealer = customers[0]!;

export const accounts = [
  account("sales", "021201011", [{ role: "salesman", area: "0212010101" }]),
  account("branch", "021201010", [{ role: "branchManager", area: "02120101" }]),
  account("region", "0212010", [{ role: "regionManager", area: "021201" }]),
  account("manager", "0212020", [{ role: "salesManager", area: "0212" }]),
  account("patrol", "021201022", [{ role: "patrol", area: "0212010101" }]),
  account("dealer", "021202012", [{ role: "dealer", area: "0212010101" }], {
    person: { name: dealer.linkman, ownerCustomerId: dealer.id, ownerCustomerName: dealer.name },
  }),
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
export function account(
  login: string,
  code: string,
  posts: Post[],
  more: { mustChange?: string; person?: object } = {},
) {
  const { id, name, userId } = persons.find((person) => person.code === code)!;
  return {
    id: userId,
    login,
    password: "demo",
    mustChange: more.mustChange,
    person: {
      id,
      code,
      name,
      userId,
      phone: `138${code.padEnd(8, "0").slice(-8)}`,
      personPic: "",
      ...more.person,
    },
    posts,
    /** Role, business unit and market area that the user last chose; without a choice there is only one. */
    choice: undefined as { role: string; organization: string; marketAreaId?: string } | undefined,
  };
}

/** The person behind the account "sales", who owns most seeded bills. */
export const salesman = accounts.find(({ login }) => login === "sales")!.person;

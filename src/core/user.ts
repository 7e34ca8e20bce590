/**
 * The signed-in user and the current role, business unit and market area. It reads the server's authorization record,
 * which is stored at login, narrowed to the chosen role and business unit. A missing or invalid record reads as empty.
 *
 * The results are shared between all callers. To change the record, change a copy:
 * `readJSON<AuthorizationRecord>("personInfoStr")`, then `writeJSON`.
 */
import { getValueFromLocalStorage, recordReader } from "#core/storage";
import { asText, commaList } from "#core/texts";

export interface AuthorizationRecord {
  token?: string;
  appUser?: AppUser;
  person?: Person;
  authority?: {
    /** The current role alone. */
    role?: Role[];
    /** Every role the user holds. */
    roleList?: Role[];
  };
  /** The current business unit alone. */
  organization?: Organization[];
  /** Every business unit of the user. */
  organizationList?: Organization[];
  currentOrgnizeId?: string;
  /** Every market area of the user, whichever is chosen. */
  marketArea?: MarketArea[];
  /** The area the server holds as current, which a choice made on this phone does not change. */
  currentMarketArea?: MarketArea;
  role?: Role[];
}

export interface AppUser {
  id?: string;
  name?: string;
}

export interface Person {
  id?: string;
  code?: string;
  name?: string;
  userId?: string;
  /** Address of the avatar. */
  personPic?: string;
  /** The dealer, and the second-tier dealer, that dealer staff belong to. */
  ownerCustomerId?: string;
  ownerWholesalerId?: string;
  ownerWholesalerName?: string;
}

export interface Role {
  roleId?: string;
  roleCode?: string;
  roleName?: string;
  roleType?: string;
  /** Ids of the business units in which the role holds. */
  organizationList?: string | string[];
}

export interface Organization {
  organizationId?: string;
  organizationCode?: string;
  organizationName?: string;
  saleOrganizationCode?: string;
  saleOrganizationName?: string;
  creditcontrolcode?: string;
  creditcontrolname?: string;
  /** The credit control domain's id in the ERP system. */
  creditcontrolext01?: string;
  personPost?: PersonPost[];
}

export interface PersonPost {
  isMain?: unknown;
  isCharge?: unknown;
  post?: { code?: string };
  department?: Department;
  /** Id of the market area that the post covers. */
  marketArea?: string | string[];
  marketAreaName?: string;
}

export interface Department {
  id?: string;
  code?: string;
  name?: string;
}

export interface MarketArea {
  id?: string;
  code?: string;
  name?: string;
  /** The area's code in the ERP system, under either name. */
  erp_code?: string | null;
  kqcode?: string | null;
  parentId?: string;
  /** Ids of the business units to which the area belongs. */
  organizationId?: string | string[];
  lsChildClass?: MarketArea[];
}

/** The reply of the platform's login service. */
export interface PlatformLoginData {
  userId?: string;
  tenantid?: string;
  _A_P_userLoginName?: string;
  _A_P_userAvator?: string | null;
}

const readAuthorization = recordReader<AuthorizationRecord>("personInfoStr");
export const readLogin = recordReader<PlatformLoginData>("userInfoStr");

export const authorization = (): Readonly<AuthorizationRecord> => readAuthorization() ?? {};

export const person = (): Readonly<Person> => authorization().person ?? {};

export const appUser = (): Readonly<AppUser> => authorization().appUser ?? {};

export const currentRole = (): Readonly<Role> => authorization().authority?.role?.[0] ?? {};

/** Patrol staff inspect others' work at the terminals and plan no visits of their own. */
export const isPatrol = (): boolean => Number(currentRole().roleType) === 9;

export const currentOrganization = (): Readonly<Organization> => authorization().organization?.[0] ?? {};

/** The organisation that ERP bills name: the business unit's sales organisation, else the unit itself. */
export function salesOrganization(): { code?: string; name?: string } {
  const unit = currentOrganization();
  return unit.saleOrganizationCode
    ? { code: unit.saleOrganizationCode, name: unit.saleOrganizationName }
    : { code: unit.organizationCode, name: unit.organizationName };
}

/** The office of the user's post in the market area that he works for, else that of the first post. */
export function department(): Readonly<Department> {
  const posts = currentOrganization().personPost ?? [];
  const { id } = userMarketArea();
  return (posts.find((post) => covers(post, id)) ?? posts[0])?.department ?? {};
}

export const covers = ({ marketArea }: PersonPost, areaId: string | undefined): boolean =>
  commaList(marketArea).includes(asText(areaId));

export const marketAreas = (): readonly Readonly<MarketArea>[] => authorization().marketArea ?? [];

/** The market area the user works for: the one chosen on this phone, else the server's, else the first. */
export function userMarketArea(): Readonly<MarketArea> {
  const areas = marketAreas();
  const chosen = chosenMarketAreaId();
  return areas.find(({ id }) => String(id) === chosen) ?? authorization().currentMarketArea ?? areas[0] ?? {};
}

/** The choice is remembered by login name as "<role code>,<business-unit id>,<market-area id>". */
function chosenMarketAreaId(): string | undefined {
  const loginName = readLogin()?._A_P_userLoginName;
  return getValueFromLocalStorage(`${loginName}currentRoleAndOrganize`)?.split(",")[2];
}

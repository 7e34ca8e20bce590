/** The company: business units, their market areas down to the city units, departments and people. */
import { Chance } from "#standin/data/random";
import { personName } from "#standin/data/words";

const UNITS = { "0212": "Moravin事业部", "0215": "Sundrel事业部", "0216": "Kestrin事业部" };

/** Region → branch → city units; every business unit is laid out like this. */
const AREAS = {
  鲁中大区: {
    济南办事处: ["历下市场", "市中市场", "槐荫市场", "天桥市场", "历城市场"],
    淄博办事处: ["张店市场", "临淄市场"],
  },
  胶东大区: {
    青岛办事处: ["市南市场", "崂山市场", "黄岛市场"],
    烟台办事处: ["芝罘市场", "蓬莱及长岛海岛综合试验区联合市场"],
  },
};

export const organizations = Object.entries(UNITS).map(([code, name]) => ({
  id: `org${code}`,
  code,
  name,
  treeCode: code,
  organizationType: 2,
  isEnable: 1,
  creditcontrolcode: `C${code}`,
  creditcontrolname: `${name}信用控制域`,
  creditcontrolext01: `1001AK${code}`,
}));

export interface Area {
  id: string;
  /** Grows by two digits with every level: the unit's code, region, branch, city unit. */
  code: string;
  name: string;
  erp_code: string;
  kq_code: string;
  kqcode: string;
  /** 2 region, 3 branch, 4 city unit. */
  level: number;
  organizationType: number;
  parentId: string | null;
  parentCode: string | null;
  organizationId: string;
  isEnable: number;
}

export const marketAreas: Area[] = organizations.flatMap((unit) =>
  Object.entries(AREAS).flatMap(([region, branches], r) => {
    const regionArea = area(unit.id, unit.code, r, region, 2);
    return [
      regionArea,
      ...Object.entries(branches).flatMap(([branch, cities], b) => {
        const branchArea = area(unit.id, regionArea.code, b, branch, 3);
        return [branchArea, ...cities.map((city, c) => area(unit.id, branchArea.code, c, city, 4))];
      }),
    ];
  }),
);

function area(organizationId: string, parent: string, index: number, name: string, level: number): Area {
  const code = `${parent}0${index + 1}`;
  const erp = `KQ${code}`;
  return {
    id: `area${code}`,
    code,
    name,
    erp_code: erp,
    kq_code: erp,
    kqcode: erp,
    level,
    organizationType: level + 1,
    parentId: level > 2 ? `area${parent}` : null,
    parentCode: level > 2 ? parent : null,
    organizationId,
    isEnable: 1,
  };
}

/** Regions and branches have an office each; its department bears the same code. */
const offices = marketAreas
  .filter(({ level }) => level < 4)
  .map(({ code, name, parentCode, organizationId }) => ({
    id: `dept${code}`,
    code,
    name: name.replace("大区", "大区管理部"),
    parentId: parentCode && `dept${parentCode}`,
    // Whoever asks for the departments below one names it by its id, in either way.
    parent: parentCode && { id: `dept${parentCode}`, code: `dept${parentCode}` },
    organizationId,
    isEnable: 1,
  }));

/** Fees are borne by a department below the office of whoever claims them. */
const branchDepartments = offices
  .filter(({ parentId }) => parentId)
  .flatMap((office) =>
    ["销售部", "市场部", "综合部"].map((name, index) => ({
      ...office,
      ...{ id: `${office.id}-${index + 1}`, code: `${office.code}-${index + 1}`, name: office.name + name },
      ...{ parentId: office.id, parent: { id: office.id, code: office.id } },
    })),
  );

export const departments = [...offices, ...branchDepartments];

const chance = new Chance(7);

/** One head for every office, and two salespeople in every branch. */
export const persons = offices.flatMap((department) => {
  const isBranch = department.parentId !== null;
  const posts = isBranch ? ["办事处经理", "业务员", "业务员"] : ["大区经理"];
  return posts.map((postName, index) => {
    const code = `${department.code}${index}`;
    return {
      id: `person${code}`,
      code,
      name: personName(chance),
      userId: `user${code}`,
      personPic: "",
      phone: chance.phone(),
      postName,
      departmentId: department.id,
      departmentCode: department.code,
      departmentName: department.name,
      organizationId: department.organizationId,
      marketAreaId: `area${department.code}`,
      isEnable: 1,
      ifDeparture: 0,
    };
  });
});

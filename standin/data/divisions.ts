/** Administrative divisions with their real codes: two ordinary provinces and two municipalities. */

const DIVISIONS = `
370000 山东省
  370100 济南市
    370102 历下区, 370103 市中区, 370104 槐荫区, 370105 天桥区, 370112 历城区, 370113 长清区, 370114 章丘区
  370200 青岛市
    370202 市南区, 370203 市北区, 370211 黄岛区, 370212 崂山区, 370213 李沧区, 370214 城阳区, 370215 即墨区
  370300 淄博市
    370303 张店区, 370305 临淄区, 370321 桓台县
320000 江苏省
  320100 南京市
    320102 玄武区, 320104 秦淮区, 320105 建邺区, 320106 鼓楼区, 320115 江宁区
  320300 徐州市
    320302 鼓楼区, 320303 云龙区, 320311 泉山区
110000 北京市
  110100 市辖区
    110101 东城区, 110102 西城区, 110105 朝阳区, 110108 海淀区
500000 重庆市
  500100 市辖区
    500101 万州区, 500103 渝中区, 500105 江北区, 500106 沙坪坝区
  500200 县
    500229 城口县, 500230 丰都县, 500231 垫江县
`;

/** Every county has these. */
const TOWNS = ["城关街道", "新城街道", "开发区街道"];

export interface Division {
  id: string;
  code: string;
  name: string;
  fullName: string;
  parentId: string;
  parentFullName: string;
  /** 2 province, 3 city, 4 county, 5 town. */
  areaLevel: number;
  isEnable: number;
}

export const divisions: Division[] = [];

function add(digits: string, name: string, areaLevel: number): void {
  const parent = divisions.findLast((division) => division.areaLevel === areaLevel - 1);
  const code = digits.padEnd(12, "0");
  divisions.push({
    ...{ id: code, code, name, fullName: name, areaLevel, isEnable: 1 },
    parentId: parent?.id ?? "CN",
    parentFullName: parent?.fullName ?? "中国",
  });
}

for (const line of DIVISIONS.split("\n").filter(Boolean)) {
  const areaLevel = 2 + line.search(/\d/) / 2;
  for (const entry of line.trim().split(", ")) {
    const [digits = "", name = ""] = entry.split(" ");
    add(digits, name, areaLevel);
    if (areaLevel === 4) for (const [index, town] of TOWNS.entries()) add(`${digits}00${index + 1}`, town, 5);
  }
}

/** The stores of the knowledge base, their catalogues, and the labels. */
import type { Row } from "#standin/engine";

const LABEL_GROUPS = {
  主题: "工艺 品鉴 拜访 陈列 宴席 团购 费用 合规",
  渠道: "烟酒店 餐饮 商超",
  读者: "新人必读 业务员 经理",
};

export const labelGroups = Object.entries(LABEL_GROUPS).map(([name, labels], group) => ({
  id: `labelType${group + 1}`,
  name,
  lables: labels
    .split(" ")
    .map((lableName, index) => ({ lableId: `label${group + 1}${index + 1}`, lableName })),
}));

export const labels = labelGroups.flatMap(({ lables }) => lables);

/** For each store: what its picture shows, and its catalogues. A sub-catalogue is followed by its labels. */
const STORES: Record<string, [picture: string, catalogs: Record<string, string[]>]> = {
  产品知识: [
    "商品",
    { 酿造: ["浓香工艺 工艺 新人必读", "酱香工艺 工艺"], 品鉴: ["品鉴方法 品鉴", "储存与防伪 品鉴 业务员"] },
  ],
  销售技巧: [
    "销售技巧",
    {
      终端: ["拜访八步骤 拜访 新人必读", "异议处理 拜访 烟酒店"],
      大客户: ["团购开发 团购", "宴席推广 宴席 餐饮"],
    },
  ],
  陈列标准: ["陈列", { 店内: ["货架陈列 陈列 烟酒店", "堆头与端架 陈列 商超"], 店外: ["门头与橱窗 陈列"] }],
  规章制度: ["营业执照", { 财务: ["费用核销 费用 合规"], 市场: ["价格与窜货 合规 经理"], 人事: ["考勤"] }],
  活动案例: ["活动案例", { 消费者: ["品鉴会 品鉴 团购"], 渠道: ["订货会 烟酒店 经理"] }],
  常见问题: ["常见问题", { 系统: ["应用使用 新人必读"], 售后: ["客诉处理 业务员"] }],
};

function subCatalog(line: string, id: string): Row {
  const [name, ...names] = line.split(" ");
  return { id, name, lables: labels.filter(({ lableName }) => names.includes(lableName)) };
}

export const stores = Object.entries(STORES).map(([name, [picture]], index) => ({
  id: `store${index + 1}`,
  code: `0${index + 1}`,
  name,
  picUrl: `/standin/picture/${index + 1}/${picture}`,
}));

export const catalogs = stores.flatMap((store, storeIndex) =>
  Object.entries(STORES[store.name]![1]).map(([name, lines], index) => {
    const id = `catalog${storeIndex + 1}${index + 1}`;
    return {
      id,
      storageId: store.id,
      name,
      subCatalog: lines.map((line, at) => subCatalog(line, `${id}${at + 1}`)),
    };
  }),
);

export const subCatalogs: Row[] = catalogs.flatMap(({ storageId, subCatalog }) =>
  subCatalog.map((sub) => ({ ...sub, storageId })),
);

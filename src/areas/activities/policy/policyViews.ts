/** The lists of a policy, as its detail page and its child page show them. */
import { html, nothing } from "lit-html";
import type { PolicyGroup, PolicyRow } from "#areas/activities/policy/policy";
import { appContext } from "#core/config";
import { dotted } from "#core/texts";
import type { Downloads } from "#phone/download";
import { downloadRow, isPicture } from "#phone/downloadRow";
import { yuan } from "#screen/helpers/amounts";
import { listRow, type Part, rows, section } from "#screen/views";

function policyRow(row: PolicyRow): Part {
  const name = row.name || row.personName || row.goodsName || row.goodAbbrName || row.marketAreaName;
  const title = name || row.productBrandName;
  const details = [
    ...[row.identityName, row.orgName, row.productLineName, row.productCategoryName, row.goodsCode],
    row.specification ?? row.goodsSpecification,
    title && row.placeTypeName,
  ];
  return listRow({
    title: title || row.placeTypeName,
    lines: [dotted(...details)],
    after: html`<span class="num">${priceOf(row)}</span>`,
  });
}

function priceOf({ feePerPerson, lessionPrice, price }: PolicyRow): string {
  if (feePerPerson) return `${yuan(feePerPerson)}/人`;
  return lessionPrice ? `${yuan(lessionPrice)}/课时` : yuan(price);
}

/** Nothing for an empty list. */
export const policyList = (title: string, list: readonly PolicyRow[]): Part =>
  list.length ? section(title, rows(list.map(policyRow)), title && `${list.length} 项`) : nothing;

export const policyGroups = (groups: readonly PolicyGroup[], prefix = ""): Part[] =>
  groups.map(({ name, list }) => policyList(prefix + name, list));

/** Pictures open in the viewer, with the others of the list; other files are downloaded and opened. */
export function fileRows(files: readonly PolicyRow[], downloads: Downloads): Part[] {
  const papers = files.map(({ fileName, name, url }) => ({
    name: fileName || name || url?.replace(/^.*\//, "") || "",
    url: url ? appContext.fileServiceUrl + url : "",
  }));
  const album = papers.map(({ url }) => url).filter(isPicture);
  return papers.map((paper) => downloadRow({ ...paper, downloads, album }));
}

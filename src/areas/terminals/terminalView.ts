/** The read-only view of a terminal: master data, photo, suppliers, responsible persons and agreements. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  isEnabled,
  regionOf,
  type Terminal,
  type TerminalAgreement,
  type TerminalPerson,
  type TerminalSupplier,
} from "#areas/terminals/terminal";
import { pointOf } from "#phone/map/point";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { period } from "#screen/helpers";
import { cardEmptytip } from "#screen/helpers/empty";
import { icon } from "#screen/icons";
import { fact, listRow, type Part, type RowOptions, rows, section, tag } from "#screen/views";

export interface TerminalViewOptions {
  /** What the record's photo shows. */
  photoTitle: string;
  showWay: () => void;
}

export const terminalView = (terminal: Terminal, options: TerminalViewOptions): TemplateResult => html`
  ${head(terminal, options)}
  ${masterData(terminal)}
  ${section(options.photoTitle, photoStrip({ photos: storedPhotos(terminal.headPhoto) }), undefined, "terminal-photos")}
  ${recordSection("供货经销商", terminal.terminalSuppliers, supplier)}
  ${recordSection("负责人", terminal.terminalPersons, principal)}
  ${recordSection("终端协议", terminal.terminalScaleApplys?.filter(isInForce), agreement)}`;

const head = (terminal: Terminal, { showWay }: TerminalViewOptions) => html`
  <section class="block terminal-head">
    <h2>${terminal.name}</h2>
    <p class="num">${terminal.code}</p>
    <p class="terminal-tags">
      ${isEnabled(terminal) ? tag("启用", "green") : tag("停用", "grey")}
      ${[terminal.canalTypeName, terminal.seniorTerminalTypeName, terminal.terminalGradeName].map((name) => (name ? tag(name) : nothing))}
    </p>
    <div class="terminal-place">
      <p>${regionOf(terminal)}<br />${terminal.address}</p>
      ${
        pointOf(terminal)
          ? html`<button type="button" class="terminal-way" @click=${showWay}>${icon("navigate")}去这里</button>`
          : nothing
      }
    </div>
  </section>`;

const masterData = (terminal: Terminal) => {
  const markets = names(terminal.terminalMarkets?.map(({ cityMarketName }) => cityMarketName));
  const facts: Part[] = [
    known("联系人", terminal.contictsPerson),
    known("联系电话", terminal.contictsPhone),
    // What the form changes. The market rows also name the areas of everybody who has saved the terminal.
    known("城市单元", terminal.cityMarketName || markets),
    known("上级连锁", terminal.parentName),
    known("工商名称", terminal.businessName),
    known("信用代码", terminal.socioCreditCode),
    known("备注", terminal.remark),
  ];
  return section("基本信息", facts, undefined, "terminal-facts");
};

const known = (label: string, value: Part): Part => (value ? fact(label, value, "num") : nothing);

const names = (all: (string | null | undefined)[] = []): string => all.filter(Boolean).join("、");

export function recordSection<R>(
  title: string,
  records: R[] | null | undefined,
  row: (record: R) => RowOptions,
): TemplateResult {
  const inner = records?.length ? rows(records.map((record) => listRow(row(record)))) : cardEmptytip();
  return section(title, inner, records?.length ? `${records.length}` : nothing);
}

export const supplier = ({
  customerName,
  customerCode,
  productCategoryName,
  personName,
}: TerminalSupplier) => ({
  title: customerName,
  after: html`<span class="num">${customerCode}</span>`,
  lines: [
    productCategoryName && `品项　${productCategoryName.replaceAll(",", "、")}`,
    personName && `业务员　${personName}`,
  ] as Part[],
});

export const principal = ({ personName, personCode }: TerminalPerson) => ({
  title: personName,
  after: html`<span class="num">${personCode}</span>`,
});

const isInForce = ({ effectiveStatus }: TerminalAgreement): boolean => Number(effectiveStatus) === 1;

const agreement = (bill: TerminalAgreement) => ({
  title: html`<span class="num">${bill.code}</span>`,
  after: bill.newLevelname && tag(bill.newLevelname),
  lines: [
    bill.customerName,
    html`<span class="num">${period(bill.protocolBegindate, bill.protocolEnddate)}</span>`,
  ],
});

/** The colour and icon of each business unit. */

export interface UnitLook {
  colour: string;
  sign: string;
}

const LOOKS: [name: string, colour: string][] = [
  ["Sundrel", "#DB1E1A"],
  ["Kestrin", "#874F40"],
  ["Moravin", "#0B2D87"],
];

export function unitLook(unitName = ""): UnitLook {
  const [name, colour] = LOOKS.find(([known]) => unitName.includes(known)) ?? ["other", "#333"];
  return { colour, sign: `img/icon/${name.toLowerCase()}_icon.svg` };
}

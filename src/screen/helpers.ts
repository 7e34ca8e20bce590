/** How screens show values: one rule for each kind of value, so that two screens never differ. */
export { formatFileSize } from "#core/texts";
export * from "#screen/helpers/amounts";
export * from "#screen/helpers/dates";
export * from "#screen/helpers/empty";
export * from "#screen/helpers/marks";
export * from "#screen/helpers/pictures";
export * from "#screen/helpers/texts";

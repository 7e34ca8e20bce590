/** One line for each area's services; the name is free. */
export { default as account } from "#standin/services/account";
export { default as areas } from "#standin/services/areas";
export { default as baseData } from "#standin/services/baseData";
export { default as customers } from "#standin/services/customers";
export { default as files } from "#standin/services/files";
export { default as goods } from "#standin/services/goods";
export { default as map } from "#standin/services/map";
export { default as operation } from "#standin/services/operation";
export { default as options } from "#standin/services/options";
export { default as passwords } from "#standin/services/passwords";
export { default as references } from "#standin/services/references";
export { default as session } from "#standin/services/session";
export { default as templates } from "#standin/services/templates";
export { default as transfers } from "#standin/services/transfers";
export { default as trees } from "#standin/services/trees";
export { default as approvals } from "#standin/services/workflow";
export { default as visits } from "#standin/services/visits";

/**
 * The tables, each under the name of its export. A new one is a file here and a line below; it is filled once
 * and copied for every server and at every reset.
 */
export { accounts, devices } from "#standin/data/accounts";
export { activities } from "#standin/data/activities";
export { agreements, displayAgreements } from "#standin/data/agreements";
export { applications, prospects } from "#standin/data/applications";
export { approvals, erpTasks, processes } from "#standin/data/approvals";
export { archives } from "#standin/data/archives";
export { canalTypes, channelTypes, terminalGrades, terminalTypes } from "#standin/data/channels";
export { customers } from "#standin/data/customers";
export { divisions } from "#standin/data/divisions";
export { files } from "#standin/data/files";
export { brands, goods, goodsCategories, productLines } from "#standin/data/goods";
export { messages, messageTypes, readMarks, subscriptions } from "#standin/data/messages";
export { notices, noticeTypes } from "#standin/data/notices";
export { broadcasts, sessions, textCodes, versions } from "#standin/data/operation";
export { pickerOptions } from "#standin/data/options";
export { activityOrders, patrolBills, schemes } from "#standin/data/orders";
export { departments, marketAreas, organizations, persons } from "#standin/data/organization";
export { outlets } from "#standin/data/outlets";
export { routes } from "#standin/data/routes";
export { templates } from "#standin/data/templates/index";
export { transfers } from "#standin/data/transfers";
export { visitCards } from "#standin/data/visitCards";
export { dealerVisits, subjectCards, visits } from "#standin/data/visits";

export { askMenu, titleMenu } from "#screen/menus";

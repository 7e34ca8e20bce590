export { Calendar } from "#screen/calendar";

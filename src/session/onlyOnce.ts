/**
 * Runs before all else. After an update on the server, the script of the next page brings a new core along, which must
 * not start a second app over the open one and what was typed there.
 */
const { dataset } = document.documentElement;
if (dataset["app"]) throw new Error("the app has been updated");
dataset["app"] = "started";

export {};

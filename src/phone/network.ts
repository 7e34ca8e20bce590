/** The display name of the current network type. */
import { connection, shell } from "#phone/shell";

const NAMES: Record<number, string> = {
  [connection.CONNECTION_UNKNOW]: "未知",
  [connection.CONNECTION_NONE]: "未连接网络",
  [connection.CONNECTION_ETHERNET]: "有线网络",
  [connection.CONNECTION_WIFI]: "WiFi网络",
  [connection.CONNECTION_CELL2G]: "2G网络",
  [connection.CONNECTION_CELL3G]: "3G网络",
  [connection.CONNECTION_CELL4G]: "4G网络",
};

/** Empty for a kind of network without a name here, and in a browser. */
export function getCurrentNetWork(): string {
  const type = shell()?.networkinfo.getCurrentType();
  return type === undefined ? "" : (NAMES[type] ?? "");
}

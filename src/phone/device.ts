/** Which device the app runs on, as the services want to know it. A browser has an id and nothing else. */
import { deviceCode } from "#core/address";
import { shell } from "#phone/shell";

export const getUDID = (): string => shell()?.device.uuid ?? deviceCode();
export const getDeviceModel = (): string | undefined => shell()?.device.model;
export const getDeviceVendor = (): string | undefined => shell()?.device.vendor;
export const getOsVersion = (): string | undefined => shell()?.os.version;

/** Device information for the services. A browser has only an id. */
import { deviceCode } from "#core/address";
import { shell } from "#phone/shell";

export const getUDID = (): string => shell()?.device.uuid ?? deviceCode();
export const getDeviceModel = (): string | undefined => shell()?.device.model;
export const getDeviceVendor = (): string | undefined => shell()?.device.vendor;
export const getOsVersion = (): string | undefined => shell()?.os.version;

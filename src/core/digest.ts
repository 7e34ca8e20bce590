/** The MD5 digest by which cached queries are named, as 32 lower-case hexadecimal digits. */
import { md5 } from "js-md5";

export const digest = (text: string): string => md5(text);

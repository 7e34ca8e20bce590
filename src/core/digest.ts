/** The MD5 digest used for cache keys, as 32 lower-case hex digits. */
import { md5 } from "js-md5";

export const digest = (text: string): string => md5(text);

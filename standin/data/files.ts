/** What has been uploaded: the stored `path`, the `content`, and under what it was filed. */
import { noticeFiles } from "#standin/data/notices";
import type { Row } from "#standin/query";

export const files: Row[] = [...noticeFiles];

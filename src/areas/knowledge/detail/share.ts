/** Sends the link of a document's public page to a chat app. */
import { countShare } from "#areas/knowledge/knowledge";
import { type KnowledgeRecord, NOT_SHARED } from "#areas/knowledge/record";
import { appContext } from "#core/config";
import { isOn } from "#core/nullable";
import { nativeToast } from "#phone/nativeToast";
import { SHARE_TARGETS, type SharedLink, shareLink } from "#phone/share";
import { toast } from "#screen/dialogs";

export async function shareKnowledge(knowledge: KnowledgeRecord): Promise<void> {
  if (!isOn(knowledge.allowShare)) return void toast(NOT_SHARED, "tips");
  const { friend, moments, qq } = SHARE_TARGETS;
  if (!(await shareLink(linkOf(knowledge), [friend, moments, qq]))) return;
  await countShare(knowledge.id);
  nativeToast("分享成功!");
}

function linkOf({ id, name, contentMain, picUrl }: KnowledgeRecord): SharedLink {
  const host = appContext.serviceUrl || location.origin;
  return {
    href: `${host}/pages/knowledgePublicDetail.html?knowledgeId=${encodeURIComponent(id ?? "")}`,
    title: name ?? "",
    content: contentMain ?? "",
    picture: picUrl
      ? `${appContext.fileServiceUrl || location.origin}${picUrl}@100h_100w`
      : `${host}/img/knowledge/know-item-img-default.png`,
  };
}

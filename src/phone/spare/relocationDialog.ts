import { saveConfirm } from "#screen/dialogs";

/** Offers to retry getting the position. */
export const relocationDialog = (retry: () => void): void =>
  saveConfirm({
    title: "定位失败，请重试？",
    button: [{ text: "取消" }, { text: "重试", strong: true, onClick: retry }],
  });

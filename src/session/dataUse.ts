/** What the app does with the user's data, in the words of the agreement and of the privacy page alike. */
export interface Chapter {
  title: string;
  text: string;
}

export const DATA_USE: readonly Chapter[] = [
  {
    title: "我们收集哪些信息",
    text: "账号与岗位信息，用于登录并显示您有权处理的业务；设备型号与设备标识，用于保护账号安全；您在拜访、签到、拍照时的位置，以及您主动上传的照片、语音和单据内容。",
  },
  {
    title: "这些信息用来做什么",
    text: "仅用于门店拜访、活动执行、单据审批等公司业务，不用于广告，也不会提供给与上述业务无关的第三方。",
  },
  {
    title: "需要您授权的权限",
    text: "定位、相机、相册和麦克风权限只在使用相应功能时调用。您可以随时在手机设置中关闭，关闭后仅相应功能无法使用。",
  },
];

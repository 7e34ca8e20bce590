/** Login, devices, registration and the start of the app. */
export const session = {
  // Platform login and passwords
  HTTP_FENTRALOGIN_GETENCRYPT: "solvane/open/getEncryptParam",
  HTTP_FENTRALOGIN_LOGIN: "solvane/maaccount/login",
  HTTP_FENTRALOGIN_LOGINAUTHOR: "zeb-base/app/ext/auth/find-authorization",
  HTTP_FENTRALOGIN_LOGINOUT: "zeb-base/app/ext/auth/login-out",
  HTTP_FENTRALOGIN_MODIFYPWD: "solvane/open/modifyPassword",
  HTTP_FENTRALOGIN_MODIFYPWD_NEW: "zeb-base/wb/user/modifyPwd",
  HTTP_FENTRALOGIN_MODIFYHEADIMG: "zeb-base/base/ext/appUser/alterUserImage",
  HTTP_LOGIN_CHECKSTATE: "zeb-base/app/ext/auth/check-online", // ours
  HTTP_IOS_LOGINOUT: "zeb-base/app/ext/auth/check-taken-over", // ours
  HTTP_AUTH_ISCHANGE: "zeb-base/app/ext/auth/is-change", // ours
  HTTP_BASE_GETTEMPTOKEN: "zeb-base/oauth/token/temporary-apply",

  // Device binding
  HTTP_USER_DEVICES: "zeb-base/app/user-devices",
  HTTP_USER_DEVICES_ISBIND: "zeb-base/app/user-devices/isBind",
  HTTP_USER_DEVICES_CHOICE: "zeb-base/user-devices-controller/isEnable",

  // Choice of role, business unit and market area
  HTTP_BASE_FINDAUTHLIST: "zeb-base/app/ext/auth/find-authorization-list",
  HTTP_BASE_SETROLEANDORGNIZE: "zeb-base/app/ext/login-self-defineds/define",

  // Registration
  HTTP_REGISTER_SENDVALIDCODE: "solvane/open/register/sendValidCode", // ours
  HTTP_REGISTER_CHECKNUMBER: "solvane/open/register/checkValidCode", // ours
  HTTP_REGISTER_CHECKACCOUNT: "solvane/open/register/createAccount", // ours

  // The app itself: version, texts, broadcasts, publish times of the base data
  HTTP_COMMON_GETVERSION: "zeb-base/app/versions/check", // ours
  HTTP_COMMON_GETRESOURCES: "zeb-base/app/locale-resources", // ours
  HTTP_COMMON_GETJSAPITICKET: "zeb-base/app/js-api/get-ticket", // ours
  HTTP_BROADCAST_GETBROADCAST: "zeb-base/app/broadcasts/get-latest", // ours
  HTTP_PUBLISH_TIME: "zeb-base/app/publish-times/get-latest", // ours
} as const;

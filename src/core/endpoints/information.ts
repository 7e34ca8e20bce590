/** Approvals, messages, notices and the knowledge base. */
export const information = {
  // Approval inbox and workflow
  HTTP_PERSONAL_ISAPPLY: "reze-bpm/bpm/cloud/personal/is-apply",
  HTTP_APPROVE_TASKORDERLIST: "reze-bpm/bpm/cloud/personal/task-order-list", // ours
  HTTP_APPROVE_TASKORDERLIST_COUNT: "reze-bpm/bpm/cloud/personal/task-order-count", // ours
  HTTP_APPROVE_TASKSTART: "reze-bpm/bpm/cloud/process/start", // ours
  HTTP_APPROVE_TASKTRACE: "reze-bpm/bpm/cloud/process/trace", // ours
  HTTP_APPROVE_PROCESSCALLBACK: "reze-bpm/bpm/cloud/process/callback", // ours
  HTTP_APPROVE_MANAGER_processCALLBACK: "reze-bpm/bpm/cloud/manager/process-callback", // ours
  HTTP_APPROVE_TASKCOMPLETE: "reze-bpm/bpm/cloud/task/complete", // ours
  HTTP_APPROVE_TASKREJECT: "reze-bpm/bpm/cloud/task/reject", // ours
  HTTP_APPROVE_TASKCALLBACK: "reze-bpm/bpm/cloud/task/callback", // ours

  // Messages and subscriptions
  HTTP_MSG_NEWMSGNUM: "reze-message/app/messages/count-unread", // ours
  HTTP_MSG_QUERYBYCATALOG: "reze-message/app/messages/find-by-catalog", // ours
  HTTP_MSG_QUERYBYTYPE: "reze-message/app/messages/find-by-type", // ours
  HTTP_MSG_UPDATEREADSTATE: "reze-message/app/messages/update-read-state", // ours
  HTTP_MSG_QUERYBOOKED: "reze-message/app/subscriptions/find-by-user", // ours
  HTTP_MSG_SUBMITBOOKED: "reze-message/app/subscriptions/batch-save", // ours

  // Notices
  HTTP_WORK_GETCUSTTYPE: "reze-message/app/notices/get-types", // ours
  HTTP_WORK_GETNOTICE: "reze-message/app/notices/find-all", // ours
  HTTP_WORK_NOTICEDETAIL: "reze-message/app/notices/get-detail", // ours

  // Knowledge base
  HTTP_KNOWLEDGE_STORELIST: "reze-kb/kb/storages/app/get-storage-list",
  HTTP_KNOWLEDGE_CATALOGS: "reze-kb/kb/catalogs/app/get-catalog-tree", // ours
  HTTP_KNOWLEDGE_LIST: "reze-kb/kb/knowledges",
  HTTP_KNOWLEDGE_NEWLIST: "reze-kb/kb/knowledges/app/get-latest-knowledges",
  HTTP_KNOWLEDGE_HOTLIST: "reze-kb/kb/knowledges/app/get-hottest-knowledges",
  HTTP_KNOWLEDGE_LISTBYCATALOG: "reze-kb/kb/knowledges/app/get-knowledges-by-catalog", // ours
  HTTP_KNOWLEDGE_KEYSEARCH: "reze-kb/kb/knowledges/app/search-knowledges",
  HTTP_KNOWLEDGE_DETAIL: "reze-kb/kb/knowledges/app/knowledge-datails",
  HTTP_KNOWLEDGE_RELATIONLIST: "reze-kb/kb/knowledges/app/knowledges-recommend",
  HTTP_KNOWLEDGE_BATCHUPDATESTATUS: "reze-kb/kb/knowledges/batchupdatestatus",
  HTTP_KNOWLEDGE_DELETE: "reze-kb/kb/knowledges/delete", // ours
  HTTP_KNOWLEDGE_DOWNLOAD: "reze-kb/kb/knowledges/app/count-download", // ours
  HTTP_KNOWLEDGE_SHARE: "reze-kb/kb/knowledges/app/count-share", // ours
  HTTP_KNOWLEDGE_TYPEANDLABELS: "reze-kb/kb/labels/app/get-types-and-labels", // ours
  HTTP_KNOWLEDGE_COMMENTS: "reze-kb/kb/comments/detail",
  HTTP_KNOWLEDGE_ADDCOMMENT: "reze-kb/kb/comments",
  HTTP_KNOWLEDGE_COLLECT: "reze-kb/kb/collects",
  HTTP_KNOWLEDGE_CANCELCOLLECT: "reze-kb/kb/collects/delete",
  HTTP_KNOWLEDGE_LIKE: "reze-kb/kb/likes",
  HTTP_KNOWLEDGE_UNLIKE: "reze-kb/kb/likes/delete",

  // The user's own corner of the knowledge base
  HTTP_KNOWLEDGE_MYCOUNTINFO: "reze-kb/kb/knowledges/app/get-my-count-info", // ours
  HTTP_KNOWLEDGE_MYLORE: "reze-kb/kb/knowledges/app/get-my-knowledges", // ours
  HTTP_KNOWLEDGE_MYCOLLECTS: "reze-kb/kb/collects/app/get-my-collects", // ours
  HTTP_KNOWLEDGE_MYCOMMENTS: "reze-kb/kb/comments/app/get-my-comments", // ours
  HTTP_KNOWLEDGE_MYCOMMENTSDELETE: "reze-kb/kb/comments/delete", // ours
} as const;

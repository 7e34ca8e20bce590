/** The application to disable a terminal: the bill is the terminal itself. */
import { settleDisabling } from "#standin/data/outlets";
import { provide } from "#standin/provide";

provide({
  bills: [
    {
      process: "terminal_disable_apply",
      name: "终端停用申请",
      table: "outlets",
      idField: "baseId",
      about: ({ name }) => `停用终端：${name}`,
      settle: settleDisabling,
    },
  ],
});

/** Form template: the daily report. */
import { provide } from "#standin/provide";
import { longText, must, template } from "#standin/template";

/**
 * Defines the daily report form of five required long texts, the last three of which are stored as
 * ext01, ext02 and ext03.
 */
const daily = template({
  busiObject: "cwdaily",
  templateName: "工作日报",
  head: [
    longText("content", "今日主要工作", must),
    longText("tomContent", "明日工作计划", must),
    longText("marketInfo", "市场信息", must),
    longText("marketProblem", "市场问题", must),
    longText("resource", "需求资源支持", must),
  ],
});

provide({ rows: { templates: [daily] } });

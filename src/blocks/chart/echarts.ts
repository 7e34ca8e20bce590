/** The chart library with the components the app uses, loaded with the first chart. */
import { BarChart, GaugeChart, LineChart, PieChart } from "echarts/charts";
import {
  DataZoomComponent,
  GridComponent,
  LegendComponent,
  TitleComponent,
  TooltipComponent,
} from "echarts/components";
import { init, registerTheme, use } from "echarts/core";
import { CanvasRenderer } from "echarts/renderers";

// The core build draws only what is registered here, so a new series type needs both its import
// and an entry in this list.
use([BarChart, GaugeChart, LineChart, PieChart]);
use([DataZoomComponent, GridComponent, LegendComponent, TitleComponent, TooltipComponent, CanvasRenderer]);

// Applies only to charts whose `init` gets this name; a thirteenth series or slice starts again at
// the first colour.
registerTheme("businessblue", {
  color: [
    "#3495FE",
    "#9FD563",
    "#FECC2D",
    "#5B6FE8",
    "#33C3C8",
    "#F58B52",
    "#B07CE8",
    "#8FA3BF",
    "#E8688F",
    "#2E9E6B",
    "#B58A4C",
    "#1F4E9C",
  ],
});

export { init };

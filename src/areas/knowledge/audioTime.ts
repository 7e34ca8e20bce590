/** "01:05"; the minutes go beyond 59. A duration that isn't known yet is "00:00". */
export function secondsFormat(seconds: number): string {
  const whole = Number.isFinite(seconds) ? Math.floor(seconds) : 0;
  return [Math.floor(whole / 60), whole % 60].map((part) => String(part).padStart(2, "0")).join(":");
}

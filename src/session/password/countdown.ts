/** A countdown in seconds until a request may be repeated; it stops with its page or layer. */
import type { Host } from "#screen/page";

export class Countdown {
  /** Seconds to go; 0 when it is not running. */
  left = 0;
  private timer?: ReturnType<typeof setInterval>;

  constructor(
    private host: Host,
    private seconds: number,
    private done?: () => void,
  ) {
    host.onRelease(() => clearInterval(this.timer));
  }

  /** Reads the clock at every tick, because timers pause while the user reads the text message. */
  start(): void {
    const end = Date.now() + this.seconds * 1000;
    this.left = this.seconds;
    clearInterval(this.timer);
    this.timer = setInterval(() => {
      this.left = Math.max(0, Math.round((end - Date.now()) / 1000));
      this.host.render();
      if (this.left) return;
      clearInterval(this.timer);
      this.done?.();
    }, 1000);
  }

  /** Stops the countdown early. */
  stop(): void {
    clearInterval(this.timer);
    this.left = 0;
    this.host.render();
  }
}

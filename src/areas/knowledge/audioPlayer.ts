/** Plays a document's recording, in the app and on the public page. */
import { html, type TemplateResult } from "lit-html";
import { secondsFormat } from "#areas/knowledge/audioTime";
import { appContext } from "#core/config";

interface PlayerHost {
  render(): void;
  tell(text: string, kind: "tips" | "error"): void;
}

export class AudioPlayer {
  private readonly sound: HTMLAudioElement;
  /** "waiting": the user has asked to play, and the sound is still loading. */
  private state: "paused" | "waiting" | "playing" = "paused";

  constructor(
    path: string,
    private readonly host: PlayerHost,
  ) {
    this.sound = new Audio(appContext.fileServiceUrl + path);
    this.sound.onplaying = () => this.enter("playing");
    // The end of the recording pauses it too.
    this.sound.onpause = () => this.enter("paused");
    this.sound.ontimeupdate = this.sound.ondurationchange = () => host.render();
    this.sound.onerror = () => this.fail();
  }

  /** Stops for good, and stops loading. */
  stop(): void {
    this.state = "paused";
    this.sound.removeAttribute("src");
    this.sound.load();
  }

  view(): TemplateResult {
    const { currentTime, duration } = this.sound;
    const isPlaying = this.state === "playing";
    const percent = (currentTime / duration || 0) * 100;
    return html`
      <div class="know-detail-audio ${this.state}">
        <button type="button" aria-label=${isPlaying ? "暂停" : "播放"} @click=${() => (isPlaying ? this.sound.pause() : this.play())}></button>
        <span class="know-audio-track"><span style="width: ${percent}%"></span></span>
        <span class="num">${secondsFormat(currentTime)}/${secondsFormat(duration)}</span>
      </div>`;
  }

  private play(): void {
    const { sound } = this;
    if (sound.error) sound.load();
    this.enter("waiting");
    // Phones only allow play() within a tap. Playback starts once enough data has loaded.
    sound.play().catch((failure: Error) => failure.name === "AbortError" || this.fail());
    if (sound.readyState < sound.HAVE_FUTURE_DATA)
      this.host.tell("音频加载中，加载完成自动播放，请稍等", "tips");
  }

  /** A failed preload isn't worth a message. */
  private fail(): void {
    if (this.state === "paused") return;
    this.enter("paused");
    this.sound.pause();
    this.host.tell("音频加载失败", "error");
  }

  private enter(state: typeof this.state): void {
    this.state = state;
    this.host.render();
  }
}

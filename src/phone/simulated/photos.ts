/** What the simulated phone's camera sees: a shelf in a shop, with the time, so that no two photos look alike. */
import { format } from "#core/dates";

export type Scene = "shelf" | "window" | "night";

const LIGHT: Record<Scene, { wall: string; board: string; bottles: string[] }> = {
  shelf: { wall: "#e9dfcf", board: "#a9825a", bottles: ["#1f7a4d", "#c0392b", "#d9a441", "#2b5c8a"] },
  window: { wall: "#fbfbf7", board: "#e4e6e8", bottles: ["#f2d7d5", "#d5e8f2", "#eef2d5", "#ffffff"] },
  night: { wall: "#14171c", board: "#2a2f38", bottles: ["#1d3b2c", "#40201d", "#3d3320", "#1c2c3d"] },
};

/** A photo as a phone's camera makes it, held upright unless told otherwise. */
export async function drawPhoto(scene: Scene, width = 1500, height = 2000): Promise<File> {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  const pen = canvas.getContext("2d")!;
  const { wall, board, bottles } = LIGHT[scene];
  pen.fillStyle = wall;
  pen.fillRect(0, 0, width, height);

  const shelf = height / 5;
  const bottle = width / 14;
  for (let level = 0; level < 5; level++) {
    const floor = (level + 1) * shelf;
    for (let place = 0; place < 13; place++) {
      const left = (place + 0.6) * bottle;
      pen.fillStyle = bottles[(level + (place >> 1)) % bottles.length]!;
      pen.fillRect(left, floor - shelf * 0.62, bottle * 0.7, shelf * 0.55);
      pen.fillRect(left + bottle * 0.22, floor - shelf * 0.82, bottle * 0.26, shelf * 0.22);
    }
    pen.fillStyle = board;
    pen.fillRect(0, floor - shelf * 0.07, width, shelf * 0.07);
  }

  pen.fillStyle = board;
  pen.font = `${height / 28}px sans-serif`;
  pen.fillText(format(new Date(), "HH:mm:ss"), width * 0.04, height / 22);
  const blob = await new Promise<Blob | null>((done) => canvas.toBlob(done, "image/jpeg", 0.92));
  return new File([blob!], `IMG_${Date.now()}.jpg`, { type: "image/jpeg" });
}

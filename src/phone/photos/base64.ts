/** Converts between files and Base64 or data URLs. */

export const dataUrlOf = (file: Blob): Promise<string> =>
  new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });

/** The Base64 text without the data URL's prefix. */
export const base64Of = async (file: Blob): Promise<string> => (await dataUrlOf(file)).replace(/^[^,]*,/, "");

/** Takes a data URL too. Throws when the text is no Base64. */
export function jpegFile(base64: string, name = "canvasimage.jpg"): File {
  const bytes = Uint8Array.from(atob(base64.replace(/^data:[^,]*,/, "")), (sign) => sign.charCodeAt(0));
  return new File([bytes], name, { type: "image/jpeg" });
}

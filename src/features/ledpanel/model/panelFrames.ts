import { fontMetricsFor, glyphHeight, glyphPixels, glyphWidth, measureText } from './panelFonts';

export interface PanelColor {
  r: number;
  g: number;
  b: number;
}

/** An LED that no pixel names is off; of two for one LED the later counts. */
export interface PanelPixel {
  x: number;
  y: number;
  color: PanelColor;
}

const WHITE: PanelColor = { r: 255, g: 255, b: 255 };
const RED: PanelColor = { r: 255, g: 0, b: 0 };

/** The last seconds are red. */
const LAST_SECONDS = 3;

/** In the middle of the panel. What is wider or higher than that lies outside of it. */
export function renderLinesToPixels(
  texts: readonly string[],
  width: number,
  height = width,
  color = WHITE,
): PanelPixel[] {
  const metrics = fontMetricsFor(width, height);
  const rowHeight = glyphHeight(metrics);
  const lines = texts.filter(Boolean);
  const blockHeight = lines.length * (rowHeight + metrics.spacing) - metrics.spacing;
  const top = Math.max(0, Math.floor((height - blockHeight) / 2));
  return lines.flatMap((line, index) => {
    const row = top + index * (rowHeight + metrics.spacing);
    let left = Math.max(0, Math.floor((width - measureText(line, metrics)) / 2));
    return [...line].flatMap((character) => {
      const start = left;
      left += glyphWidth(character, metrics) + metrics.spacing;
      return glyphPixels(character, metrics.digitWidth, rowHeight).map(([dx, dy]) => ({
        x: start + dx,
        y: row + dy,
        color,
      }));
    });
  });
}

export const renderTextToPixels = (text: string, width: number, height = width, color = WHITE) =>
  renderLinesToPixels([text], width, height, color);

export const renderCountdownToPixels = (seconds: number, width: number, height = width) =>
  renderTextToPixels(String(seconds), width, height, seconds <= LAST_SECONDS ? RED : WHITE);

/** Those on the panel, row by row; of two for one LED the later. */
export function pixelsByPlace(
  pixels: readonly PanelPixel[],
  width: number,
  height: number,
): Map<number, PanelColor> {
  const byPlace = new Map<number, PanelColor>();
  for (const { x, y, color } of pixels) {
    if (x >= 0 && x < width && y >= 0 && y < height) byPlace.set(y * width + x, color);
  }
  return byPlace;
}

/** Three bytes an LED, row by row from the top. */
export function pixelsToRgbBuffer(
  pixels: readonly PanelPixel[],
  width: number,
  height = width,
): Uint8Array {
  const bytes = new Uint8Array(width * height * 3);
  for (const [place, { r, g, b }] of pixelsByPlace(pixels, width, height)) {
    bytes.set([r, g, b], place * 3);
  }
  return bytes;
}

import { GLYPHS_3X5, GLYPHS_5X7 } from './panelGlyphs';

/** For each character its rows from top to bottom, in each the columns from the left: lit or dark. */
type Font = ReadonlyMap<string, readonly (readonly boolean[])[]>;

const fontOf = (glyphs: Record<string, string>): Font =>
  new Map(
    Object.entries(glyphs).map(([character, rows]) => [
      character,
      rows.split(' ').map((row) => [...row].map((led) => led === '1')),
    ]),
  );

export const FONT_3X5 = fontOf(GLYPHS_3X5);
export const FONT_5X7 = fontOf(GLYPHS_5X7);

/** One column wide, and drawn by rule. */
export const NARROW_GLYPHS = new Set([':', ',', '.', "'", '!', '|']);

export const RENDERABLE_CHARS: ReadonlySet<string> = new Set([
  ' ',
  ...NARROW_GLYPHS,
  ...[...FONT_3X5.keys()].filter((character) => FONT_5X7.has(character)),
]);

export const isNarrowGlyph = (character: string) => NARROW_GLYPHS.has(character);
export const isRenderableChar = (character: string) =>
  RENDERABLE_CHARS.has(character.toLowerCase());
export const fontFor = (glyphWidth: number) => (glyphWidth >= 5 ? FONT_5X7 : FONT_3X5);

export interface PanelFontMetrics {
  /** In LEDs, of all glyphs but the narrow ones; of the blank, too. */
  digitWidth: number;
  colonWidth: number;
  /** Dark columns between glyphs, and dark rows between lines. */
  spacing: number;
}

const LARGE: PanelFontMetrics = { digitWidth: 5, colonWidth: 1, spacing: 2 };
const SMALL: PanelFontMetrics = { digitWidth: 3, colonWidth: 1, spacing: 1 };

export const fontMetricsFor = (width: number, height = width) =>
  height >= 7 && width >= 32 ? LARGE : SMALL;

export const glyphHeight = ({ digitWidth }: PanelFontMetrics) => (digitWidth >= 5 ? 7 : 5);

export const glyphWidth = (character: string, { colonWidth, digitWidth }: PanelFontMetrics) =>
  isNarrowGlyph(character) ? colonWidth : digitWidth;

export function measureText(text: string, metrics: PanelFontMetrics): number {
  const characters = [...text];
  const widths = characters.reduce((sum, each) => sum + glyphWidth(each, metrics), 0);
  return widths + Math.max(0, characters.length - 1) * metrics.spacing;
}

export const maxDigits = (width: number, { digitWidth, spacing }: PanelFontMetrics) =>
  Math.max(1, Math.floor((width + spacing) / (digitWidth + spacing)));

const column = (...rows: number[]) => rows.map((row): [number, number] => [0, row]);

/** The lit LEDs as columns and rows from the glyph's upper left corner. */
export function glyphPixels(character: string, width: number, height: number): [number, number][] {
  const bottom = height - 1;
  switch (character) {
    case ' ':
      return [];
    case ':':
      return column(
        Math.max(0, Math.round(height / 3) - 1),
        Math.min(bottom, Math.round((2 * height) / 3)),
      );
    case ',':
    case '.':
      return column(bottom);
    case "'":
      return column(0);
    case '!':
      return column(...Array.from({ length: height - 2 }, (_, row) => row), bottom);
    case '|':
      return column(...Array.from({ length: height }, (_, row) => row));
  }
  const font = fontFor(width);
  const glyph = font.get(character.toLowerCase()) ?? font.get('?')!;
  return glyph.flatMap((leds, row) =>
    leds.flatMap((isLit, at): [number, number][] => (isLit ? [[at, row]] : [])),
  );
}

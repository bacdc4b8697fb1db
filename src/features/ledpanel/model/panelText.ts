import { plainLetters } from '@/shared/search';
import type { PanelGeometry } from './ledPanelDevice';
import {
  fontMetricsFor,
  glyphHeight,
  isRenderableChar,
  measureText,
  type PanelFontMetrics,
} from './panelFonts';

/** Of a message: what comes after isn't looked at. */
export const PANEL_TEXT_MAX_LENGTH = 120;
export const PANEL_TEXT_MAX_ROWS = 3;

const punctuation: Record<string, string> = {
  '“': '"',
  '”': '"',
  '„': '"',
  '‘': "'",
  '’': "'",
  '–': '-',
  '—': '-',
  '…': '...',
};

/** Without accents and printer's punctuation, which no panel can draw. Other characters stay as they are. */
export function foldPanelText(text: string): string {
  return [...text]
    .map((character) => {
      const plain = punctuation[character] ?? plainLetters(character);
      return plain === character.toLowerCase() ? character : plain;
    })
    .join('');
}

export const sanitisePanelText = (text: string) =>
  [...foldPanelText(text.slice(0, PANEL_TEXT_MAX_LENGTH))]
    .filter((character) => character === '\n' || isRenderableChar(character))
    .join('')
    .toUpperCase();

export function panelTextRows({ width, height }: PanelGeometry): number {
  const metrics = fontMetricsFor(width, height);
  const { spacing } = metrics;
  const rows = Math.floor((height + spacing) / (glyphHeight(metrics) + spacing));
  return Math.min(PANEL_TEXT_MAX_ROWS, Math.max(1, rows));
}

export interface PanelMessage {
  lines: string[];
  /** The message needs more rows than the panel has. */
  overflow: boolean;
  /** That the panel has. */
  rows: number;
}

export function composePanelMessage(text: string, geometry: PanelGeometry): PanelMessage {
  const rows = panelTextRows(geometry);
  const metrics = fontMetricsFor(geometry.width, geometry.height);
  const lines = sanitisePanelText(text)
    .split('\n')
    .flatMap((paragraph) => wrap(paragraph, geometry.width, metrics));
  return { lines: lines.slice(0, rows), overflow: lines.length > rows, rows };
}

function wrap(paragraph: string, width: number, metrics: PanelFontMetrics): string[] {
  const fits = (text: string) => measureText(text, metrics) <= width;
  const lines: string[] = [];
  let line = '';
  for (const word of paragraph.split(' ').filter(Boolean)) {
    const longer = line ? `${line} ${word}` : word;
    if (fits(longer)) {
      line = longer;
      continue;
    }
    if (line) lines.push(line);
    line = '';
    for (const character of word) {
      if (line && !fits(line + character)) {
        lines.push(line);
        line = '';
      }
      line += character;
    }
  }
  return line ? [...lines, line] : lines;
}

export interface Palette {
  /** Accent: primary buttons, active chips, spinners, links. */
  primary: string;
  primaryDark: string;
  primaryLight: string;
  /** Text drawn in the accent colour; readable on white too. */
  textAccent: string;
  /** The same for what `error`, `success`, `warning` and `info` say in words. */
  textError: string;
  textSuccess: string;
  textWarning: string;
  textInfo: string;
  /** Also for text on error and info backgrounds. */
  background: string;
  surface: string;
  surfaceLight: string;
  text: string;
  textSecondary: string;
  /** Text on accent, warning and `successFill` backgrounds. */
  textDark: string;
  error: string;
  success: string;
  successLight: string;
  warning: string;
  info: string;
  border: string;
  target: {
    background: string;
    ringWhite: string;
    ringOrange: string;
    ringBlue: string;
    crosshair: string;
    shot: string;
  };
}

const readableColors = new Map<string, string>();

// Six digits each, so that a tint is the colour with two digits of alpha appended;
// primaryLight and successLight carry theirs already.
export const darkColors = withTextColors({
  primary: '#E6F54A',
  primaryDark: '#C8D93F',
  primaryLight: '#E6F54A20',
  textAccent: '#E6F54A',
  background: '#1A1A1A',
  surface: '#2A2A2A',
  surfaceLight: '#3A3A3A',
  text: '#FFFFFF',
  textSecondary: '#AAAAAA',
  textDark: '#1A1A1A',
  error: '#FF5252',
  success: '#4CAF50',
  successLight: '#4CAF5020',
  warning: '#FFC107',
  info: '#2196F3',
  border: '#3A3A3A',
  target: {
    background: '#000000',
    ringWhite: '#FFFFFF',
    ringOrange: '#FF6B35',
    ringBlue: '#4A90D9',
    crosshair: '#666666',
    shot: '#FF0000',
  },
});

export const lightColors = withTextColors({
  primary: '#E6F54A',
  primaryDark: '#C8D93F',
  primaryLight: '#E6F54A20',
  textAccent: '#5D6610',
  background: '#FFFFFF',
  surface: '#F5F5F5',
  surfaceLight: '#E0E0E0',
  text: '#1A1A1A',
  textSecondary: '#666666',
  textDark: '#1A1A1A',
  error: '#D32F2F',
  success: '#388E3C',
  successLight: '#388E3C20',
  warning: '#F57C00',
  info: '#1976D2',
  border: '#E0E0E0',
  target: {
    background: '#FFFFFF',
    ringWhite: '#E0E0E0',
    ringOrange: '#FF6B35',
    ringBlue: '#4A90D9',
    crosshair: '#AAAAAA',
    shot: '#FF0000',
  },
});

/**
 * Success as a background, in both palettes. The light one's own green is too dark for dark text
 * and too light for white.
 */
export const successFill = darkColors.success;

/** Of lines and areas in charts, on dark and light cards alike. */
export const chartColors = {
  green: '#30D158',
  blue: '#0A84FF',
  orange: '#FF9F0A',
  red: '#FF453A',
} as const;

/** For the few places above the theme provider: crash boundaries and the start-up screen. */
export const colors = darkColors;

export const spacing = { xs: 4, sm: 8, md: 16, lg: 24, xl: 32 } as const;

export const borderRadius = { sm: 4, md: 8, lg: 16, full: 9999 } as const;

export const typography = {
  h1: { fontSize: 28, fontWeight: 'bold' },
  h2: { fontSize: 24, fontWeight: 'bold' },
  h3: { fontSize: 20, fontWeight: '600' },
  body: { fontSize: 16 },
  caption: { fontSize: 14 },
  small: { fontSize: 12 },
  label: { fontSize: 11, fontWeight: '600', textTransform: 'uppercase', letterSpacing: 0.5 },
  badge: { fontSize: 10, fontWeight: 'bold' },
  sizes: { xs: 10, sm: 12, md: 14, lg: 16, xl: 20, xxl: 24, xxxl: 28 },
  weights: { normal: '400', medium: '500', semibold: '600', bold: '700' },
} as const;

/** Whether dark text reads better on this colour; an alpha at its end is ignored. */
export function isLightColor(hex: string): boolean {
  const digits = hex.replace('#', '');
  const [red, green, blue] = [0, 2, 4].map((start) =>
    Number.parseInt(digits.slice(start, start + 2), 16),
  ) as [number, number, number];
  return (0.299 * red + 0.587 * green + 0.114 * blue) / 255 > 0.5;
}

export function getContrastTextColor(hex: string): string {
  return isLightColor(hex) ? colors.textDark : colors.text;
}

/** How well one colour is seen on the other, by the WCAG: from 1 to 21. */
export function contrast(one: string, other: string): number {
  const [dark, light] = [luminance(one), luminance(other)].sort((a, b) => a - b) as [
    number,
    number,
  ];
  return (light + 0.05) / (dark + 0.05);
}

/**
 * The colour for words: as it is, or so much darker or lighter that they can be read on the ground.
 * On `surfaceLight` is the hardest; what can be read there can be on all grounds of the palette.
 */
export function readableOn(ground: string, color: string): string {
  const key = `${ground} ${color}`;
  let readable = readableColors.get(key);
  if (!readable) {
    const end = luminance(ground) > 0.18 ? 0 : 255;
    readable = color;
    for (let share = 0.04; contrast(readable, ground) < 4.5 && share <= 1; share += 0.04) {
      const mixed = channelsOf(color).map((channel) => channel + (end - channel) * share);
      readable = `#${mixed.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')}`;
    }
    readableColors.set(key, readable);
  }
  return readable;
}

function channelsOf(hex: string): number[] {
  return [1, 3, 5].map((start) => Number.parseInt(hex.slice(start, start + 2), 16));
}

function luminance(hex: string): number {
  const [red, green, blue] = channelsOf(hex).map((channel) =>
    channel <= 10 ? channel / 255 / 12.92 : ((channel / 255 + 0.055) / 1.055) ** 2.4,
  ) as [number, number, number];
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

type TextColor = 'textError' | 'textSuccess' | 'textWarning' | 'textInfo';

function withTextColors(palette: Omit<Palette, TextColor>): Palette {
  const readable = (color: string) => readableOn(palette.surfaceLight, color);
  return {
    ...palette,
    textError: readable(palette.error),
    textSuccess: readable(palette.success),
    textWarning: readable(palette.warning),
    textInfo: readable(palette.info),
  };
}

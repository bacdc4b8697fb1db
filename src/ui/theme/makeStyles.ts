import { useColors } from './ThemeProvider';
import type { Palette } from './tokens';

/**
 * A hook that gives the style sheet of the current palette. Each sheet is built once a palette,
 * however many components use it:
 *
 *     const useStyles = makeStyles((colors) => StyleSheet.create({ … }));
 */
export function makeStyles<Styles>(build: (colors: Palette) => Styles): () => Styles {
  const sheets = new Map<Palette, Styles>();
  return function useStyles() {
    const colors = useColors();
    let sheet = sheets.get(colors);
    if (!sheet) {
      sheet = build(colors);
      sheets.set(colors, sheet);
    }
    return sheet;
  };
}

import { useWindowDimensions } from 'react-native';
import { useResponsive } from '../responsive';
import { typography } from '../theme/tokens';

/** So many points hold a word of one letter a point high, with an icon beside it and without. */
const ROOM = 260;
const WHOLE_ROOM = 310;
/** A longer word is broken: its letters would be too small. */
const LONGEST = 22;

/** For a row's title, whose long words would be broken where a phone's line ends. */
export function useTitleRoom(title: string) {
  const { fontScale } = useWindowDimensions();
  const { isTablet } = useResponsive();
  /** The words need the row's whole width. */
  const isTight = fontScale > 1.2 && !isTablet;
  // What comes from elsewhere may be no text.
  const words = String(title).split(/\s/);
  const longest = Math.max(...words.map((word) => word.length));
  const fontSize = (isTight ? WHOLE_ROOM : ROOM) / Math.min(longest, LONGEST) / fontScale;
  const isLong = !isTablet && fontSize < typography.body.fontSize;
  return { isTight, letters: isLong && { fontSize } };
}

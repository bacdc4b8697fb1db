import { type EdgeInsets, useSafeAreaInsets } from 'react-native-safe-area-context';
import { useResponsive } from '@/ui/responsive';

/** Of the header that lies on a film filling the screen. */
export const HEADER_HEIGHT = 52;

/**
 * What a film that fills the screen keeps clear for the display's cut-outs and the system's bars. The tab bar has
 * its own edge: the left one sideways, else the lower one.
 */
export function useFilmInsets(): EdgeInsets {
  const insets = useSafeAreaInsets();
  const { isLandscape } = useResponsive();
  return isLandscape ? { ...insets, left: 0 } : { ...insets, bottom: 0 };
}

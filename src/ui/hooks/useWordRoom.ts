import { Platform, useWindowDimensions, type ViewStyle } from 'react-native';

/** Browsers don't tell how large their letters are, but make room for whole words. */
export const wholeWords =
  Platform.OS === 'web' && ({ minWidth: 'min-content' } as object as ViewStyle);

/**
 * For what stands beside others in a row that wraps: large letters take one more line rather than be cut.
 * The points are what its longest word needs in letters of the usual size.
 */
export function useWordRoom(points: number): ViewStyle {
  const { fontScale } = useWindowDimensions();
  return wholeWords || { minWidth: points * fontScale };
}

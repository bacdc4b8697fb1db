import { Dimensions, useWindowDimensions } from 'react-native';

export function windowSize(): { width: number; height: number } {
  return Dimensions.get('window');
}

/** The window's size, whatever an open keyboard covers of it. */
export function useWindowSize(): { width: number; height: number } {
  const { width, height } = useWindowDimensions();
  return { width, height };
}

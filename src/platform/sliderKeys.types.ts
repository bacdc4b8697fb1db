import type { ViewProps } from 'react-native';

/** Gives the properties that let a slider be moved with the arrow keys. */
export type UseSliderKeys = (step: (by: number) => void) => ViewProps;

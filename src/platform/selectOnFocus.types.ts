import type { TextInputProps } from 'react-native';

/** For a field whose whole text is selected when it takes the focus: what is typed takes its place. */
export type SelectOnFocus = (onFocus?: () => void) => TextInputProps;

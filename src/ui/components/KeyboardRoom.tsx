import type { ViewProps } from 'react-native';
import { KeyboardAvoidingView, KeyboardProvider } from 'react-native-keyboard-controller';

/** Stands around the app, and hears of the keyboard. */
export const KeyboardRoot = KeyboardProvider;

/** Ends above the keyboard. React Native's own view never hears of one that belongs to a modal's window. */
export function KeyboardRoom(props: ViewProps) {
  return <KeyboardAvoidingView {...props} behavior="padding" automaticOffset />;
}

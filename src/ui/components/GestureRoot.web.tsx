/** Browsers need none: the gesture library, and what it weighs, comes with the first screen that uses it. */
export { View as GestureRoot } from 'react-native';

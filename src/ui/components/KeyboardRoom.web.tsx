/** Browsers keep the field in sight by themselves. */
export { Fragment as KeyboardRoot } from 'react';
export { View as KeyboardRoom } from 'react-native';

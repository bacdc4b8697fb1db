import { BackHandler } from 'react-native';
import type { OnBackAction } from './backAction.types';

/** The back key and gesture. An open modal has a window of its own and takes them before this. */
export const onBackAction: OnBackAction = (handler) => {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
};

import { AppState } from 'react-native';
import type { OnForegroundChange } from './appForeground.types';

export const onForegroundChange: OnForegroundChange = (report) => {
  let wasInForeground = AppState.currentState !== 'background';
  const subscription = AppState.addEventListener('change', (state) => {
    const isInForeground = state === 'active';
    if (isInForeground === wasInForeground) return;
    wasInForeground = isInForeground;
    report(isInForeground);
  });
  return () => subscription.remove();
};

import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { onForegroundChange } from '@/platform/appForeground';

export function useIsInForeground(): boolean {
  const [isInForeground, setIsInForeground] = useState(AppState.currentState === 'active');
  useEffect(() => onForegroundChange(setIsInForeground), []);
  return isInForeground;
}

/** Whether the screen is in front, and the app too: no other one may keep a decoder. */
export function useScreenActive(): boolean {
  const isFocused = useIsFocused();
  const isInForeground = useIsInForeground();
  return isFocused && isInForeground;
}

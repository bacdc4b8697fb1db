import { useEffect, useEffectEvent } from 'react';
import { onBackAction } from '@/platform/backAction';
import type { BackHandler } from '@/platform/backAction.types';

/**
 * Answers Android's back key, a browser's own and Escape while the component is mounted, before those
 * that mounted earlier. Modals answer them by themselves.
 */
export function useBackAction(handler: BackHandler) {
  const goBack = useEffectEvent(handler);
  useEffect(() => onBackAction(() => goBack()), []);
}

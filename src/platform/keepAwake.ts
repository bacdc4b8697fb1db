/*
 * Keeps the display on under a tag of its own for each call, so that one caller's release leaves
 * the others' hold in place.
 */
import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { logger } from '@/shared/logger';
import type { KeepAwake } from './keepAwake.types';

/**
 * Only ever goes up, so no tag is used twice.
 */
let holders = 0;

export const keepAwake: KeepAwake = () => {
  holders += 1;
  const tag = `kestrova-${holders}`;
  const warn = (error: unknown) => logger.warn('[KeepAwake] The display may go off:', error);
  const keeping = activateKeepAwakeAsync(tag).catch(warn);
  // Waits for the activation to settle, or a quick release could overtake it.
  return () => void keeping.then(() => deactivateKeepAwake(tag)).catch(warn);
};

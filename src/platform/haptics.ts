/*
 * Passes the effect's name straight to the native haptics library, with one fixed set of options.
 */
import { trigger } from 'react-native-haptic-feedback';
import type { PlayHaptic } from './haptics.types';

const options = { enableVibrateFallback: true, ignoreAndroidSystemSettings: false };

export const playHaptic: PlayHaptic = (effect) => trigger(effect, options);

import type { AudioMode, AudioPlayer } from 'expo-audio';
import { logger } from '@/shared/logger';
import { isNativeModuleAvailable } from './nativeModules';
import type { Sound, Sounds } from './sounds.types';
import { tones, waveOf } from './tones';

/** One each, loaded and at its beginning: a player that is made for a sound starts too late. */
const players = new Map<Sound, AudioPlayer>();

/** Else each beep would stop the music of other apps. All but the first is as it is without being said. */
const mode: AudioMode = {
  interruptionMode: 'mixWithOthers',
  playsInSilentMode: true,
  allowsRecording: false,
  shouldPlayInBackground: false,
  shouldRouteThroughEarpiece: false,
};

function makePlayer(sound: Sound): AudioPlayer {
  const { createAudioPlayer } = require('expo-audio') as typeof import('expo-audio');
  const player = createAudioPlayer(waveOf(tones[sound]));
  player.addListener('playbackStatusUpdate', ({ didJustFinish }) => {
    if (!didJustFinish) return;
    // One that plays on at its end would begin again.
    player.pause();
    void player.seekTo(0);
  });
  return player;
}

export const sounds: Sounds = {
  prepare: () => {
    // The package fails in a build without its native side.
    if (players.size > 0 || !isNativeModuleAvailable('ExpoAudio')) return;
    try {
      const { setAudioModeAsync } = require('expo-audio') as typeof import('expo-audio');
      setAudioModeAsync(mode).catch((error) =>
        logger.warn('[Sounds] They may stop those of other apps:', error),
      );
      for (const sound of Object.keys(tones) as Sound[]) players.set(sound, makePlayer(sound));
    } catch (error) {
      logger.warn('[Sounds] This device plays none:', error);
    }
  },
  play: (sound) => {
    const player = players.get(sound);
    if (!player) return 'missing';
    player.play();
  },
  release: () => {
    for (const player of players.values()) player.remove();
    players.clear();
  },
};

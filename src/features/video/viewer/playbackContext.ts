import { createContext } from 'react';

interface Playback {
  /** Whether clips play by themselves, at normal speed, instead of being stepped through. */
  livePlayback: boolean;
  /** The clip that sets the time tells what it shows, in seconds. */
  onPlayed?: (seconds: number) => void;
}

export const PlaybackContext = createContext<Playback>({ livePlayback: false });

import { createContext } from 'react';

/** Whether clips play by themselves, at normal speed, instead of being stepped through. */
export const PlaybackContext = createContext({ livePlayback: false });

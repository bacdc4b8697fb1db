import type { Sounds } from './sounds.types';
import { FADE, tones } from './tones';

let context: AudioContext | undefined;

export const sounds: Sounds = {
  prepare: () => {
    if (typeof AudioContext === 'undefined') return;
    context ??= new AudioContext();
    void context.resume();
  },
  play: (sound) => {
    if (!context) return 'missing';
    // A call, or another tab's film, may have interrupted it.
    if (context.state !== 'running') void context.resume();
    const { hertz, seconds } = tones[sound];
    const start = context.currentTime;
    const tone = new OscillatorNode(context, { frequency: hertz });
    const loudness = new GainNode(context, { gain: 0 });
    loudness.gain
      .setValueAtTime(0, start)
      .linearRampToValueAtTime(1, start + FADE)
      .setValueAtTime(1, start + seconds - FADE)
      .linearRampToValueAtTime(0, start + seconds);
    tone.connect(loudness).connect(context.destination);
    tone.start(start);
    tone.stop(start + seconds);
  },
  release: () => {
    void context?.close();
    context = undefined;
  },
};

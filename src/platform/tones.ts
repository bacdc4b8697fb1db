import { littleEndian, toBase64 } from '@/features/ledpanel/model/bytes';
import type { Sound } from './sounds.types';

interface Tone {
  hertz: number;
  seconds: number;
}

/** High enough for a phone's small speaker, outside and below a hat. */
export const tones: Record<Sound, Tone> = {
  beep: { hertz: 2100, seconds: 0.25 },
  tock: { hertz: 1050, seconds: 0.05 },
  longBeep: { hertz: 1400, seconds: 0.7 },
};

/** How long a tone takes to swell and to fade, in seconds: else it clicks. */
export const FADE = 0.005;

const SAMPLES_A_SECOND = 22_050;

const letters = (text: string) => [...text].map((letter) => letter.charCodeAt(0));

/** The address of a WAV file that holds the tone: one channel, a byte a sample. */
export function waveOf({ hertz, seconds }: Tone): string {
  const samples = Array.from({ length: SAMPLES_A_SECOND * seconds }, (_, index) => {
    const time = index / SAMPLES_A_SECOND;
    const loudness = Math.min(1, time / FADE, (seconds - time) / FADE);
    return 128 + Math.round(127 * loudness * Math.sin(2 * Math.PI * hertz * time));
  });
  const bytes = [
    ...letters('RIFF'),
    ...littleEndian(36 + samples.length, 4),
    ...letters('WAVEfmt '),
    ...littleEndian(16, 4),
    // Plain samples, and one channel.
    ...littleEndian(1, 2),
    ...littleEndian(1, 2),
    ...littleEndian(SAMPLES_A_SECOND, 4),
    // Bytes a second, bytes a sample, and bits a sample.
    ...littleEndian(SAMPLES_A_SECOND, 4),
    ...littleEndian(1, 2),
    ...littleEndian(8, 2),
    ...letters('data'),
    ...littleEndian(samples.length, 4),
    ...samples,
  ];
  return `data:audio/wav;base64,${toBase64(Uint8Array.from(bytes))}`;
}

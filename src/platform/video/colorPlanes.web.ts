import type { VideoSample } from 'mediabunny';

/** The shares of red and blue in a picture's brightness; green has the rest. */
const BRIGHTNESS: Partial<Record<VideoMatrixCoefficients, [red: number, blue: number]>> = {
  bt709: [0.2126, 0.0722],
  bt470bg: [0.299, 0.114],
  smpte170m: [0.299, 0.114],
};

/**
 * How brightness and colours lie in a picture that a software decoder has left in memory: a byte of brightness for each
 * pixel, then one of blueness for each four, and one of redness. Null for all others, and those of a graphics card.
 */
export function colorPlanesOf({ format, flip, codedWidth, codedHeight, colorSpace }: VideoSample) {
  const shares = colorSpace.matrix && BRIGHTNESS[colorSpace.matrix];
  if (format !== 'I420' || flip || !shares) return null;
  const [red, blue] = shares;
  const bluenessAt = codedWidth * codedHeight;
  const colorWidth = Math.ceil(codedWidth / 2);
  return {
    red,
    green: 1 - red - blue,
    blue,
    /** The byte for black, and how many steps lie between it and white, and between the strongest colours. */
    ...(colorSpace.fullRange
      ? { black: 0, contrast: 255, colorfulness: 255 }
      : { black: 16, contrast: 219, colorfulness: 224 }),
    colorWidth,
    bluenessAt,
    rednessAt: bluenessAt + colorWidth * Math.ceil(codedHeight / 2),
  };
}
export type ColorPlanes = NonNullable<ReturnType<typeof colorPlanesOf>>;

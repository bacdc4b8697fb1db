import type { RateRange } from '@/platform/video/videoCamera.types';

interface CaptureFormat {
  label: string;
  /** Pixels; the width is the longer edge. */
  width: number;
  height: number;
}

const fullHd: CaptureFormat = { label: '1080p', width: 1920, height: 1080 };
/** Most cameras film faster in it, and its files are half as large. */
export const hd: CaptureFormat = { label: '720p', width: 1280, height: 720 };
export const CAPTURE_FORMATS: readonly CaptureFormat[] = [fullHd, hd];

export const isFpsSupported = (ranges: readonly RateRange[], fps: number) =>
  ranges.some(({ min, max }) => fps >= min && fps <= max);

/** Without any the slowest is tried all the same: a camera may be better than what it says. */
export function supportedFpsChoices(ranges: readonly RateRange[], candidates: readonly number[]) {
  const supported = candidates.filter((fps) => isFpsSupported(ranges, fps));
  if (supported.length > 0 || candidates.length === 0) return supported;
  return [Math.min(...candidates)];
}

/** The wanted one, else the nearest slower one, else the slowest. */
export function bestSupportedFps(offered: readonly number[], wanted: number): number {
  if (offered.length === 0 || offered.includes(wanted)) return wanted;
  const slower = offered.filter((fps) => fps < wanted);
  return slower.length > 0 ? Math.max(...slower) : Math.min(...offered);
}

interface CameraFormat {
  width: number;
  height: number;
  minFps: number;
  maxFps: number;
}

type Wish = Record<'width' | 'height' | 'fps', number>;

export const clampFps = ({ minFps, maxFps }: CameraFormat, fps: number) =>
  Math.min(maxFps, Math.max(minFps, fps));

/** The nearest size among those that film as fast as wished, else among all. */
export function selectFormat<Format extends CameraFormat>(
  formats: readonly Format[],
  { width, height, fps }: Wish,
): Format | undefined {
  const misfit = (format: Format) => Number(clampFps(format, fps) !== fps);
  const distance = (format: Format) =>
    Math.abs(format.width - width) + Math.abs(format.height - height);
  return [...formats].sort((a, b) => misfit(a) - misfit(b) || distance(a) - distance(b))[0];
}

export function resolveCaptureOptions(formats: readonly CameraFormat[], wish: Wish) {
  const format = selectFormat(formats, wish);
  return format && { width: format.width, height: format.height, fps: clampFps(format, wish.fps) };
}

import type { Shot, Stance } from '@/features/shooting/model/shot';
import type { BluetoothLink } from '@/platform/bluetooth.types';
import { formatHex } from '../model/ledColorProtocol';
import type { PanelGeometry, PanelProtocol } from '../model/ledPanelDevice';
import type { PanelPixel } from '../model/panelFrames';
import { targetViewport } from '../model/panelGeometry';
import { renderTargetToPixels } from '../model/targetFrame';
import { debugLog, messageOf } from './debugLog';

/** What one family of panels does in its own way. All answers tell whether the panel got it. */
export interface PanelDriver {
  readonly protocol: PanelProtocol;
  setBrightness(percent: number): Promise<boolean>;
  setPower(isOn: boolean): Promise<boolean>;
  displayPixels(frame: readonly PanelPixel[], geometry: PanelGeometry): Promise<boolean>;
  /** Makes the frame when its turn comes. */
  displayTarget(render: () => PanelPixel[], options: { clean: boolean }): Promise<boolean>;
  clear(): Promise<boolean>;
  showClock(is24Hour: boolean, style?: number): Promise<boolean>;
  /** Somebody has written past the driver: it no longer knows what the panel shows. */
  resetTargetCache(): void;
}

type Placed = Pick<Shot, 'position_x' | 'position_y'>;

/** The target in the middle of the panel. */
export function targetOn(
  geometry: PanelGeometry,
  shots: readonly Placed[],
  stance: Stance,
): PanelPixel[] {
  const { side, offsetX } = targetViewport(geometry);
  return renderTargetToPixels(shots, { resolution: side, stance }).map((pixel) => ({
    ...pixel,
    x: pixel.x + offsetX,
  }));
}

/** One write, in the debug log; never fails. */
export async function writeTo(
  link: BluetoothLink,
  [service, characteristic]: readonly [string, string],
  bytes: Uint8Array,
  options: { withResponse: boolean; isQuiet?: boolean },
): Promise<boolean> {
  const kind = options.withResponse ? 'with' : 'without';
  if (!options.isQuiet) debugLog(`Writing: ${formatHex(bytes)} (${bytes.length} bytes)`);
  try {
    await link.write(service, characteristic, bytes, options);
    if (!options.isQuiet) debugLog(`Write ${kind} response: OK`);
    return true;
  } catch (error) {
    debugLog(`Write ${kind} response FAILED: ${messageOf(error)}`);
    return false;
  }
}

/** Some panels answer what is written, and others only take it without. */
export const writeEitherWay = async (
  link: BluetoothLink,
  target: readonly [string, string],
  bytes: Uint8Array,
  isQuiet = false,
): Promise<boolean> =>
  (await writeTo(link, target, bytes, { withResponse: true, isQuiet })) ||
  writeTo(link, target, bytes, { withResponse: false, isQuiet });

/** In ms. */
export const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

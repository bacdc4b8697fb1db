/*
 * Turns panel operations into commands written to one characteristic, all of them run through the
 * queue that is handed in. A target is drawn as a difference: the driver compares the new frame
 * with its memory of the LEDs and sends what differs, after a clear if that memory can't be relied
 * on. Pictures and the clock drop this memory, so the next target begins with a clear; brightness
 * and power leave it alone.
 */
import type { BluetoothLink } from '@/platform/bluetooth.types';
import {
  encodeBrightnessCommand,
  encodeClearCommand,
  encodeClockCommand,
  encodeDisplayPngCommand,
  encodePowerCommand,
  encodeSetPixelCommand,
  encodeSetTimeCommand,
  IPIXEL_UUIDS,
} from '../model/iPixelProtocol';
import { type PanelColor, type PanelPixel, pixelsToRgbBuffer } from '../model/panelFrames';
import { createSimplePng } from '../model/png';
import { debugLog } from './debugLog';
import type { OperationQueue } from './OperationQueue';
import { type PanelDriver, pause, writeEitherWay, writeTo } from './panelDriver';

/** So few pixels go without waiting for the panel's answer, with a pause after each. */
const FAST_PIXELS = 10;
const FAST_PAUSE_MS = 15;
const CLEAR_PAUSE_MS = 100;

const DARK = '0,0,0';
const nameOf = ({ r, g, b }: PanelColor) => `${r},${g},${b}`;

/**
 * Pictures go as PNG files; of a target only the LEDs that change. An unsupported device is driven like this, too:
 * its writes fail.
 */
export function iPixelDriver(
  link: BluetoothLink,
  queue: OperationQueue,
  protocol: 'ipixel' | 'unsupported',
): PanelDriver {
  /** What each LED shows, or null where a write has failed. Dark ones are missing. */
  let shown = new Map<string, string | null>();
  /** Unless it is known, the panel is cleared before a target. */
  let isKnown = false;

  const target = [IPIXEL_UUIDS.SERVICE, IPIXEL_UUIDS.WRITE_CHAR] as const;
  const write = (bytes: Uint8Array, isQuiet?: boolean) =>
    writeEitherWay(link, target, bytes, isQuiet);
  const resetTargetCache = () => {
    shown = new Map();
    isKnown = false;
  };

  const clearNow = async () => {
    // Forgotten before the write: if the clear fails, `isKnown` stays false and the next target
    // tries to clear again.
    resetTargetCache();
    isKnown = await write(encodeClearCommand());
    return isKnown;
  };

  const drawChanges = async (frame: readonly PanelPixel[]) => {
    // Only LEDs listed in the frame are compared. One that is lit but missing from the frame stays
    // lit.
    const changes = frame.filter(({ x, y, color }) => {
      const now = shown.get(`${x},${y}`);
      // Missing counts as dark, but null differs from every colour name, so an LED whose write
      // failed is sent again even if it is to be dark. That is why `??` would not do here.
      return (now === undefined ? DARK : now) !== nameOf(color);
    });
    if (changes.length > 0) debugLog(`Sending ${changes.length} pixels...`);
    // Ten changes go the fast way, eleven take the way that waits for an answer.
    const isFast = changes.length <= FAST_PIXELS;
    let isWhole = true;
    for (const { x, y, color } of changes) {
      const command = encodeSetPixelCommand(x, y, color.r, color.g, color.b);
      const options = { withResponse: false, isQuiet: true };
      const isWritten = isFast
        ? await writeTo(link, target, command, options)
        : await write(command, true);
      // A dark LED is taken out rather than stored, so the map holds just the lit and the doubtful
      // ones.
      if (isWritten && nameOf(color) === DARK) shown.delete(`${x},${y}`);
      else shown.set(`${x},${y}`, isWritten ? nameOf(color) : null);
      // One failed pixel does not stop the rest; it only turns the result to false.
      isWhole &&= isWritten;
      if (isFast) await pause(FAST_PAUSE_MS);
    }
    return isWhole;
  };

  return {
    protocol,
    setBrightness: (percent) => queue.run(() => write(encodeBrightnessCommand(percent))),
    setPower: (isOn) => queue.run(() => write(encodePowerCommand(isOn))),
    displayPixels: (frame, { width, height }) =>
      queue.run(async () => {
        // Done before the first slice goes out, so a picture that breaks off halfway is also
        // followed by a clear at the next target.
        resetTargetCache();
        const png = createSimplePng(pixelsToRgbBuffer(frame, width, height), width, height);
        for (const slice of encodeDisplayPngCommand(png)) if (!(await write(slice))) return false;
        return true;
      }),
    displayTarget: (render, { clean }) =>
      queue.run(async () => {
        if (clean || !isKnown) {
          if (!(await clearNow())) return false;
          await pause(CLEAR_PAUSE_MS);
        }
        return drawChanges(render());
      }),
    clear: () => queue.run(clearNow),
    showClock: (is24Hour, style) =>
      queue.run(async () => {
        resetTargetCache();
        // A failure here is only logged; the answer to the caller is that of the clock command.
        if (!(await write(encodeSetTimeCommand()))) {
          debugLog('Clock: set-time write failed, showing clock anyway');
        }
        return write(encodeClockCommand(is24Hour, new Date(), style));
      }),
    resetTargetCache,
  };
}

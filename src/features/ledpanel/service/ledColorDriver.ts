/*
 * Draws by packing each frame into a resource file and streaming it: a header on the command
 * characteristic, the chunks on the bulk one, then an end frame. Text, targets, clearing and the
 * clock all end in `send`, which runs in the queue and skips a file that equals the last one
 * completed. Brightness and power are single writes that don't go through the queue.
 */
import type { BluetoothLink } from '@/platform/bluetooth.types';
import { encodeIledColorGif } from '../model/ledColorGif';
import {
  buildIledColorChunkFrames,
  buildIledColorFrame,
  buildIledColorGifResource,
  buildIledColorHeaderFrame,
  buildIledColorResource,
  encodeIledColorBrightness,
  encodeIledColorBulkEnd,
  encodeIledColorPixels,
  encodeIledColorPower,
  formatHex,
  ILEDCOLOR_OPCODES,
  ILEDCOLOR_UUIDS,
  type IledColorAbilities,
  iledColorAckIndex,
  iledColorTimePayload,
  isIledColorChunkAccepted,
} from '../model/ledColorProtocol';
import type { PanelGeometry } from '../model/ledPanelDevice';
import { fontMetricsFor, measureText } from '../model/panelFonts';
import { type PanelPixel, renderLinesToPixels } from '../model/panelFrames';
import { debugLog } from './debugLog';
import type { OperationQueue } from './OperationQueue';
import { type PanelDriver, writeTo } from './panelDriver';

const CHUNK_ACK_TIMEOUT_MS = 5000;
/** A bit of its abilities. */
const TAKES_GIF = 4;
/** How long a picture stays: for good. */
const STAYS = 255;

const { SERVICE, WRITE_COMMAND, WRITE_BULK, NOTIFY } = ILEDCOLOR_UUIDS;

/**
 * A funCode of 6 has this bit (6 & 4 is 4), a funCode of 3 has not (3 & 4 is 0).
 */
export const takesGif = (funCode: number) => (funCode & TAKES_GIF) !== 0;

/** Every picture goes as one file, in pieces that the panel answers one by one. */
export function ledColorDriver(
  link: BluetoothLink,
  queue: OperationQueue,
  { colorType, funCode }: Pick<IledColorAbilities, 'colorType' | 'funCode'>,
  geometry: PanelGeometry,
): PanelDriver {
  /** Length and checksum of the file that the panel shows. */
  let shown: string | null = null;

  const write = (characteristic: string, bytes: Uint8Array) =>
    writeTo(link, [SERVICE, characteristic], bytes, { withResponse: false });

  const fileOf = (frame: readonly PanelPixel[], { width, height }: PanelGeometry) => {
    // The raw file is built in any case: it is what a panel without GIF gets, and the size that a
    // GIF has to beat.
    const pixels = encodeIledColorPixels(frame, width, height, colorType);
    const raw = buildIledColorResource(pixels, width, height);
    if (!takesGif(funCode)) return raw;
    const picture = encodeIledColorGif(frame, width, height);
    const gif = buildIledColorGifResource(picture, width, height, undefined, STAYS);
    // At equal length the raw file wins.
    const isShorter = gif.length < raw.length;
    debugLog(
      `iLEDColor: gif ${gif.length}B vs raw ${raw.length}B — using ${isShorter ? 'gif' : 'raw'}`,
    );
    return isShorter ? gif : raw;
  };

  const send = async (file: Uint8Array): Promise<boolean> => {
    // The file's first four bytes are its checksum. A file of 4654 bytes that starts with 1, 2, 3,
    // 4 gives "4654 1,2,3,4"; another file with the same length and checksum would count as the
    // same picture.
    const signature = `${file.length} ${file.subarray(0, 4).join()}`;
    if (signature === shown) {
      debugLog('iLEDColor: frame unchanged, skipping transfer');
      return true;
    }
    // Whatever comes of this transfer, the panel may no longer show it.
    shown = null;
    const chunks = buildIledColorChunkFrames(file, link.mtu);
    debugLog(
      `iLEDColor: streaming ${chunks.length} chunks (${file.length} bytes, mtu ${link.mtu ?? 'unknown'})`,
    );
    // Listening starts before the header is written, so the answer to the first chunk can't be
    // missed.
    const answers = await hearAnswers(link);
    try {
      if (!(await write(WRITE_COMMAND, buildIledColorHeaderFrame(file)))) return false;
      for (const [index, chunk] of chunks.entries()) {
        const answer = answers.to(index);
        const options = { withResponse: false, isQuiet: true };
        const isWritten = await writeTo(link, [SERVICE, WRITE_BULK], chunk, options);
        // After a failed write the answer isn't awaited, so no time is lost on its timeout; `stop`
        // below settles it. A refusal or a timeout ends the transfer in the same way.
        if (isWritten && (await answer)) continue;
        debugLog(`iLEDColor: chunk ${index + 1}/${chunks.length} not accepted, aborting`);
        // Nothing is tried again here. `shown` is still null, so the next picture is sent from its
        // beginning.
        return false;
      }
    } finally {
      answers.stop();
    }
    if (!(await write(WRITE_BULK, encodeIledColorBulkEnd()))) return false;
    // Remembered only once the end frame is written. That frame has no answer of its own, so true
    // means that it was sent.
    shown = signature;
    return true;
  };

  const displayPixels = (frame: readonly PanelPixel[], size = geometry) =>
    queue.run(() => send(fileOf(frame, size)));
  const resetTargetCache = () => {
    // The next picture is then transferred even if it is the same.
    shown = null;
  };

  return {
    protocol: 'iledcolor',
    setBrightness: (percent) => write(WRITE_COMMAND, encodeIledColorBrightness(percent)),
    setPower: (isOn) => write(WRITE_COMMAND, encodeIledColorPower(isOn)),
    displayPixels,
    displayTarget: (render) => queue.run(() => send(fileOf(render(), geometry))),
    clear: () => {
      // Without this, clearing a panel that was last sent an empty frame would be skipped as
      // unchanged.
      resetTargetCache();
      return displayPixels([]);
    },
    showClock: async (is24Hour) => {
      const now = new Date();
      const time = buildIledColorFrame(ILEDCOLOR_OPCODES.SET_TIME, iledColorTimePayload(now));
      // Its result is not used: the time is drawn as a picture below, and that alone decides the
      // answer.
      await write(WRITE_COMMAND, time);
      const text = clockText(now, is24Hour, geometry);
      return displayPixels(renderLinesToPixels([text], geometry.width, geometry.height));
    },
    resetTargetCache,
  };
}

/** The panel has no clock that runs: this is the time once, as long as it fits. */
function clockText(now: Date, is24Hour: boolean, { width, height }: PanelGeometry): string {
  const two = (value: number) => String(value).padStart(2, '0');
  // In 12-hour form 13 becomes 1, while 0 and 12 both leave 0 and so become 12.
  const hour = String(is24Hour ? now.getHours() : now.getHours() % 12 || 12);
  const short = `${hour}:${two(now.getMinutes())}`;
  const metrics = fontMetricsFor(width, height);
  // The longest comes first, such as 9:05:07, then 9:05. If neither fits, the bare hour is taken
  // without being measured.
  const texts = [`${short}:${two(now.getSeconds())}`, short];
  return texts.find((text) => measureText(text, metrics) <= width) ?? hour;
}

async function hearAnswers(link: BluetoothLink) {
  // No chunk has this index, so an answer that comes before the first `to` is taken as stale.
  let awaited = -1;
  let settle: (isAccepted: boolean) => void = () => {};
  const stop = await link.listen(SERVICE, NOTIFY, (bytes) => {
    // Only the answer to the awaited chunk settles the wait. Others are logged, and the wait goes
    // on.
    const index = iledColorAckIndex(bytes);
    if (index === null) debugLog(`iLEDColor <- ${formatHex(bytes)}`);
    else if (index === awaited) settle(isIledColorChunkAccepted(bytes));
    else debugLog(`iLEDColor <- stale ack for chunk ${index}, awaiting ${awaited}`);
  });
  return {
    /** Asked for before the chunk is written: the answer may come while the write still ends. */
    to: (index: number) =>
      new Promise<boolean>((resolve) => {
        // There is one wait at a time: asking for the next chunk replaces `settle`, and an earlier
        // wait still open could then end only by its timeout.
        awaited = index;
        const timer = setTimeout(() => resolve(false), CHUNK_ACK_TIMEOUT_MS);
        settle = (isAccepted) => {
          clearTimeout(timer);
          resolve(isAccepted);
        };
      }),
    stop: () => {
      // Ends a wait left open by a failed write and clears its timer. After an answer has come it
      // changes nothing.
      settle(false);
      stop();
    },
  };
}

/*
 * Gives the debug screens raw access to the connected panel: list its services, write any bytes,
 * listen, and draw a pixel pattern. A subclass supplies `connection`, and everything here depends
 * on it; without one, writes answer false and listening gives an empty stop function. Pixels
 * become iPixel commands, pass through `setPixel` and `sendRawCommand`, and end in
 * `sendRawCommandTo`, where the checks are made and the write joins the connection's queue.
 * Refusals are logged and answered with false instead of thrown.
 */
import { encodeSetPixelCommand, IPIXEL_UUIDS } from '../model/iPixelProtocol';
import { formatHex, isIledColorOtaUuid, parseHexCommand } from '../model/ledColorProtocol';
import type { PanelProtocol, PanelServiceInfo } from '../model/ledPanelDevice';
import { debugLog, messageOf } from './debugLog';
import { propsOf } from './describePanel';
import { pause, writeEitherWay, writeTo } from './panelDriver';
import type { PanelConnection } from './recognisePanel';

const TEST_PAUSE_MS = 50;

/** What the panels' service offers to whoever finds out how a panel talks. All of it stays English. */
export abstract class DebugConsole {
  protected abstract connection: PanelConnection | null;

  get panelProtocol(): PanelProtocol {
    return this.connection?.driver.protocol ?? 'unsupported';
  }

  /**
   * Copies each characteristic and adds its short text of abilities, such as "W,N". The link's own
   * objects stay untouched.
   */
  getServices = (): PanelServiceInfo[] =>
    (this.connection?.link.services ?? []).map(({ uuid, characteristics }) => ({
      uuid,
      characteristics: characteristics.map((each) => ({ ...each, props: propsOf(each) })),
    }));

  setPixel(x: number, y: number, r: number, g: number, b: number): Promise<boolean> {
    if (this.panelProtocol === 'iledcolor') {
      debugLog('setPixel is not supported on iLEDColor panels');
      return Promise.resolve(false);
    }
    return this.sendRawCommand(formatHex(encodeSetPixelCommand(x, y, r, g, b)));
  }

  /**
   * Stops at the first pixel that fails. The 13 pixels are each followed by a pause of 50 ms, so a
   * full run takes at least 650 ms.
   */
  async drawTestPattern(): Promise<boolean> {
    if (this.panelProtocol === 'iledcolor') {
      debugLog('Pixel test is not supported on iLEDColor panels — use Test PNG instead');
      return false;
    }
    debugLog('Drawing test pattern with individual pixels...');
    for (const [x, y, r, g, b] of testPattern) {
      if (!(await this.setPixel(x, y, r, g, b))) {
        debugLog(`Failed to set pixel at (${x}, ${y})`);
        return false;
      }
      await pause(TEST_PAUSE_MS);
    }
    debugLog('Test pattern complete');
    return true;
  }

  sendRawCommand = (text: string) =>
    this.sendRawCommandTo(IPIXEL_UUIDS.SERVICE, IPIXEL_UUIDS.WRITE_CHAR, text);

  /** Without `withResponse` either way is tried. */
  async sendRawCommandTo(
    service: string,
    characteristic: string,
    text: string,
    withResponse?: boolean,
  ): Promise<boolean> {
    if (!this.connection) {
      debugLog('Cannot write - not connected');
      return false;
    }
    // Checked before the text is even parsed, and for every raw write, since the default route
    // passes here too.
    if (refusesFirmware(service, characteristic)) return false;
    const command = parseHexCommand(text);
    if (!command.ok) {
      debugLog(`Bad hex: ${command.error}`);
      return false;
    }
    const { link, queue, driver } = this.connection;
    // Waits its turn in the queue, so raw bytes cannot land between the pieces of a picture.
    return queue.run(() => {
      // Done inside the queued operation, right before the write: done earlier, an operation still
      // waiting ahead could fill the cache again.
      driver.resetTargetCache();
      const target = [service, characteristic] as const;
      return withResponse === undefined
        ? writeEitherWay(link, target, command.bytes)
        : writeTo(link, target, command.bytes, { withResponse });
    });
  }

  /** Gives the way to stop, at once. */
  monitorRaw(service: string, characteristic: string, onValue: (hex: string) => void): () => void {
    if (!this.connection) {
      debugLog('Cannot listen - not connected');
      return () => {};
    }
    if (refusesFirmware(service, characteristic)) return () => {};
    const name = `${characteristic.slice(0, 8)}...`;
    debugLog(`Listening on ${name}`);
    // A failed subscription becomes null here, so `stopping` never rejects and the stop function
    // has just two cases to tell apart.
    const stopping = this.connection.link
      .listen(service, characteristic, (bytes) => {
        debugLog(`<- ${formatHex(bytes)}`);
        onValue(formatHex(bytes));
      })
      .catch((error) => {
        debugLog(`Could not listen: ${messageOf(error)}`);
        return null;
      });
    // Makes a second call of the stop function harmless. If it is called while the subscription is
    // still being set up, it waits for that and then ends it, so no listener is left behind.
    let isStopped = false;
    return () => {
      if (isStopped) return;
      isStopped = true;
      void stopping.then((stop) => {
        stop?.();
        if (stop) debugLog(`Stopped listening on ${name}`);
      });
    };
  }
}

/** Nothing but the maker's own firmware may ever reach that channel. */
function refusesFirmware(service: string, characteristic: string): boolean {
  // One match is enough: a firmware service bars all its characteristics, and a firmware
  // characteristic is barred under any service.
  const isRefused = [service, characteristic].some(isIledColorOtaUuid);
  if (isRefused) {
    debugLog(`REFUSED: ${characteristic.slice(0, 8)} is the OTA firmware channel`);
  }
  return isRefused;
}

/**
 * A white pixel at (16, 16), red ones beside it, green ones above and below, and blue corners of a
 * 32 by 32 field. The lists leave out 16, so the white pixel is not painted over.
 */
const testPattern: [x: number, y: number, r: number, g: number, b: number][] = [
  [16, 16, 255, 255, 255],
  ...[14, 15, 17, 18].map((x): [number, number, number, number, number] => [x, 16, 255, 0, 0]),
  ...[14, 15, 17, 18].map((y): [number, number, number, number, number] => [16, y, 0, 255, 0]),
  [0, 0, 0, 0, 255],
  [31, 0, 0, 0, 255],
  [0, 31, 0, 0, 255],
  [31, 31, 0, 0, 255],
];

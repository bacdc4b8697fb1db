import type { Shot, Stance } from '@/features/shooting/model/shot';
import { bluetooth } from '@/platform/bluetooth';
import type { BluetoothLink, DeviceService } from '@/platform/bluetooth.types';
import { logger } from '@/shared/logger';
import { fromBase64 } from '../model/bytes';
import { encodeSetPixelCommand, IPIXEL_UUIDS } from '../model/iPixelProtocol';
import {
  formatHex,
  ILEDCOLOR_UUIDS,
  isIledColorOtaUuid,
  parseHexCommand,
  parseIledColorAdvertisement,
} from '../model/ledColorProtocol';
import type {
  LedPanelDevice,
  LedPanelDiscoveredDevice,
  PanelGeometry,
  PanelProtocol,
} from '../model/ledPanelDevice';
import {
  type PanelPixel,
  renderCountdownToPixels,
  renderLinesToPixels,
} from '../model/panelFrames';
import { DEFAULT_GEOMETRY } from '../model/panelGeometry';
import { showBluetoothAlert } from './bluetoothAlerts';
import { debugLog, messageOf } from './debugLog';
import { deferred } from './deferred';
import { describeDevice, logServices, queryGeometry } from './describePanel';
import { iPixelDriver } from './iPixelDriver';
import { ledColorDriver, takesGif } from './ledColorDriver';
import { OperationQueue } from './OperationQueue';
import { type PanelDriver, pause, targetOn, writeTo } from './panelDriver';

const REQUESTED_MTU = 517;
const SCAN_MS = 10_000;
const ADAPTER_WAIT_MS = 10_000;
const ADAPTER_LOOK_MS = 250;
const TEST_PAUSE_MS = 50;

const panelServices = [IPIXEL_UUIDS.SERVICE, ILEDCOLOR_UUIDS.SERVICE];

export type LedPanelConnectionState = 'disconnected' | 'scanning' | 'connecting' | 'connected';

interface Connection {
  link: BluetoothLink;
  queue: OperationQueue;
  driver: PanelDriver;
  geometry: PanelGeometry;
  takesGif: boolean;
}

type Placed = Pick<Shot, 'position_x' | 'position_y'>;

/** The one LED panel of the app: it finds, connects and draws. Its operations tell whether they succeeded. */
class LedPanelServiceClass {
  private connection: Connection | null = null;
  private state: LedPanelConnectionState = 'disconnected';
  private endScan: (() => void) | null = null;
  /** Lasts as long as the link: what an older one still tells must not touch what came after. */
  private attempt = new AbortController();
  private onDisconnected: (() => void) | null = null;

  get panelProtocol(): PanelProtocol {
    return this.connection?.driver.protocol ?? 'unsupported';
  }
  get iledColorSupportsGif(): boolean {
    return this.connection?.takesGif ?? false;
  }
  /** Others can only be shown the time as a picture, which stands still. */
  get supportsPanelClock(): boolean {
    return this.panelProtocol !== 'iledcolor';
  }

  isConnected = (): boolean => this.connection !== null;
  getConnectionState = (): LedPanelConnectionState => this.state;
  setOnDisconnected = (listener: (() => void) | null): void => {
    this.onDisconnected = listener;
  };

  /** Permission and adapter; whatever is missing is told to the user. */
  async initialize(): Promise<boolean> {
    try {
      if ((await bluetooth.state()) === 'Unsupported') return this.refuse('Unsupported');
      if (!(await bluetooth.requestPermission())) return this.refuse('Unauthorized');
      let state = await bluetooth.state();
      const limit = Date.now() + ADAPTER_WAIT_MS;
      while (state === 'Unknown' && Date.now() < limit) {
        await pause(ADAPTER_LOOK_MS);
        state = await bluetooth.state();
      }
      return state === 'PoweredOn' || this.refuse(state);
    } catch (error) {
      logger.error('[LedPanelService] Failed to initialize:', messageOf(error));
      return this.refuse('Unknown');
    }
  }

  private refuse(problem: Parameters<typeof showBluetoothAlert>[0]): false {
    logger.warn('[LedPanelService] Bluetooth is not ready:', problem);
    showBluetoothAlert(problem);
    return false;
  }

  /** Resolves when it has ended: by itself, or in browsers as soon as the user has chosen. Rejects when it can't begin. */
  async startScan(
    onFound: (device: LedPanelDiscoveredDevice) => void,
    durationMs = SCAN_MS,
  ): Promise<void> {
    this.stopScan();
    this.setState('scanning');
    debugLog('=== SCAN (all BLE devices) ===');
    const { promise: ended, resolve: end } = deferred<void>();
    this.endScan = end;
    const seen = new Set<string>();
    let panels = 0;
    try {
      const stop = await bluetooth.scan(panelServices, (device) => {
        if (this.endScan !== end || seen.has(device.id)) return;
        seen.add(device.id);
        const found = describeDevice(device);
        if (found.isKnownPanel) panels += 1;
        onFound(found);
      });
      const timer = setTimeout(end, bluetooth.scansOnce ? 0 : durationMs);
      await ended;
      clearTimeout(timer);
      stop();
      debugLog(`=== SCAN END: ${seen.size} devices, ${panels} panel(s) ===`);
    } catch (error) {
      logger.error('[LedPanelService] Failed to start scan:', messageOf(error));
      throw error;
    } finally {
      if (this.endScan === end) this.stopScan();
    }
  }

  stopScan(): void {
    this.endScan?.();
    this.endScan = null;
    if (this.state === 'scanning') this.setState('disconnected');
  }

  /** Null when it failed, or when it was given up meanwhile. */
  async connect(
    device: Pick<LedPanelDiscoveredDevice, 'id' | 'name' | 'manufacturerData'>,
  ): Promise<LedPanelDevice | null> {
    this.stopScan();
    this.disconnect();
    const attempt = new AbortController();
    this.attempt = attempt;
    this.setState('connecting');
    try {
      const { signal } = attempt;
      const link = await bluetooth.connect(device, { mtu: REQUESTED_MTU, signal }, () => {
        if (attempt !== this.attempt) return;
        debugLog('!!! DEVICE DISCONNECTED !!!');
        this.disconnect();
      });
      debugLog(`Connected to device: ${device.id}`);
      logServices(link.services);
      const connection = await this.describe(link, device.manufacturerData);
      if (signal.aborted) throw new Error('The link has ended');
      this.connection = connection;
      this.setState('connected');
      const { geometry, driver } = connection;
      debugLog('Connected successfully');
      return {
        id: device.id,
        name: device.name || 'LED Panel',
        geometry,
        protocolSupported: driver.protocol !== 'unsupported',
        protocol: driver.protocol,
      };
    } catch (error) {
      logger.error('[LedPanelService] Connection failed:', error);
      // A panel that is still linked is found by no scan.
      attempt.abort();
      if (attempt === this.attempt) this.setState('disconnected');
      return null;
    }
  }

  private async describe(link: BluetoothLink, advertised: string | null): Promise<Connection> {
    const offers = (uuid: string) => link.services.some((service) => service.uuid === uuid);
    const protocol: PanelProtocol = offers(IPIXEL_UUIDS.SERVICE)
      ? 'ipixel'
      : offers(ILEDCOLOR_UUIDS.SERVICE)
        ? 'iledcolor'
        : 'unsupported';
    debugLog(`Protocol check: ${protocol}`);
    debugLog(`Negotiated MTU: ${link.mtu ?? 'unknown'}`);
    const abilities = advertised ? parseIledColorAdvertisement(fromBase64(advertised)) : null;
    const geometry = abilities
      ? { width: abilities.width, height: abilities.height }
      : protocol === 'ipixel'
        ? await queryGeometry(link)
        : DEFAULT_GEOMETRY;
    const { colorType = 3, funCode = 0 } = abilities ?? {};
    const queue = new OperationQueue();
    const driver =
      protocol === 'iledcolor'
        ? ledColorDriver(link, queue, { colorType, funCode }, geometry)
        : iPixelDriver(link, queue, protocol);
    return {
      link,
      queue,
      driver,
      geometry,
      takesGif: protocol === 'iledcolor' && takesGif(funCode),
    };
  }

  /** Also breaks off a connection that is still being made. */
  disconnect(): void {
    if (this.attempt.signal.aborted) return;
    this.attempt.abort();
    const { connection } = this;
    this.connection = null;
    this.setState('disconnected');
    if (!connection) return;
    connection.queue.end();
    this.onDisconnected?.();
    debugLog('Disconnected from LED panel');
  }

  private setState(state: LedPanelConnectionState): void {
    logger.debug('[LedPanelService] State change:', { from: this.state, to: state });
    this.state = state;
  }

  private ask(operate: (driver: PanelDriver) => Promise<boolean>): Promise<boolean> {
    if (this.connection) return operate(this.connection.driver);
    debugLog('Cannot write - not connected');
    return Promise.resolve(false);
  }

  setBrightness = (percent: number) => this.ask((driver) => driver.setBrightness(percent));
  setPower = (isOn: boolean) => this.ask((driver) => driver.setPower(isOn));
  clearDisplay = () => this.ask((driver) => driver.clear());
  showClock = (is24Hour = true, style?: number) =>
    this.ask((driver) => driver.showClock(is24Hour, style));

  displayPixels = (frame: readonly PanelPixel[], geometry: PanelGeometry) =>
    this.ask((driver) => driver.displayPixels(frame, geometry));
  displayCountdown = (seconds: number, geometry: PanelGeometry) =>
    this.displayPixels(renderCountdownToPixels(seconds, geometry.width, geometry.height), geometry);
  displayLines = (lines: readonly string[], geometry: PanelGeometry) =>
    this.displayPixels(renderLinesToPixels(lines, geometry.width, geometry.height), geometry);
  displayText = (text: string, geometry: PanelGeometry) => this.displayLines([text], geometry);

  displayTarget = (shots: readonly Placed[], stance: Stance, geometry: PanelGeometry) =>
    this.ask((driver) =>
      driver.displayTarget(() => targetOn(geometry, shots, stance), { clean: false }),
    );
  /** Whatever the panel shows, and whatever is known of it. */
  displayTargetClean = (shots: readonly Placed[], stance: Stance, geometry: PanelGeometry) =>
    this.ask((driver) =>
      driver.displayTarget(() => targetOn(geometry, shots, stance), { clean: true }),
    );

  // What follows serves the debug console, which stays English.

  getServices = (): readonly DeviceService[] => this.connection?.link.services ?? [];

  setPixel(x: number, y: number, r: number, g: number, b: number): Promise<boolean> {
    if (this.panelProtocol === 'iledcolor') {
      debugLog('setPixel is not supported on iLEDColor panels');
      return Promise.resolve(false);
    }
    const command = formatHex(encodeSetPixelCommand(x, y, r, g, b));
    return this.sendRawCommand(command);
  }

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
    this.sendRawCommandTo(IPIXEL_UUIDS.SERVICE, IPIXEL_UUIDS.WRITE_CHAR, text, true);

  async sendRawCommandTo(
    service: string,
    characteristic: string,
    text: string,
    withResponse: boolean,
  ): Promise<boolean> {
    if (!this.connection) return this.ask(() => Promise.resolve(false));
    if (refusesFirmware(service, characteristic)) return false;
    const command = parseHexCommand(text);
    if (!command.ok) {
      debugLog(`Bad hex: ${command.error}`);
      return false;
    }
    const { link, queue, driver } = this.connection;
    return queue.run(() => {
      driver.forgetPicture();
      return writeTo(link, [service, characteristic], command.bytes, { withResponse });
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
    const stopping = this.connection.link
      .listen(service, characteristic, (bytes) => {
        debugLog(`<- ${formatHex(bytes)}`);
        onValue(formatHex(bytes));
      })
      .catch((error) => {
        debugLog(`Could not listen: ${messageOf(error)}`);
        return null;
      });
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
  const isRefused = [service, characteristic].some(isIledColorOtaUuid);
  if (isRefused) {
    debugLog(`REFUSED: ${characteristic.slice(0, 8)} is the OTA firmware channel`);
  }
  return isRefused;
}

const testPattern: [x: number, y: number, r: number, g: number, b: number][] = [
  [16, 16, 255, 255, 255],
  ...[14, 15, 17, 18].map((x): [number, number, number, number, number] => [x, 16, 255, 0, 0]),
  ...[14, 15, 17, 18].map((y): [number, number, number, number, number] => [16, y, 0, 255, 0]),
  [0, 0, 0, 0, 255],
  [31, 0, 0, 0, 255],
  [0, 31, 0, 0, 255],
  [31, 31, 0, 0, 255],
];

export const ledPanelService = new LedPanelServiceClass();

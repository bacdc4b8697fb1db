/*
 * Scans for panels, links to one at a time and hands each drawing or setting to the driver that
 * was recognised for it. Without a finished connection such an operation resolves to false. Each
 * link has its own abort controller: ending the link aborts it, and callbacks or results that
 * arrive late are told apart by it. State changes are stored and reported in one place, and a new
 * scan or connection first ends the one before.
 */
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { bluetooth } from '@/platform/bluetooth';
import { logger } from '@/shared/logger';
import { IPIXEL_UUIDS } from '../model/iPixelProtocol';
import { ILEDCOLOR_UUIDS } from '../model/ledColorProtocol';
import type {
  LedPanelDevice,
  LedPanelDiscoveredDevice,
  PanelGeometry,
} from '../model/ledPanelDevice';
import {
  type PanelPixel,
  renderCountdownToPixels,
  renderLinesToPixels,
} from '../model/panelFrames';
import { isBluetoothReady } from './bluetoothAdapter';
import { showBluetoothAlert } from './bluetoothAlerts';
import { DebugConsole } from './DebugConsole';
import { debugLog, messageOf } from './debugLog';
import { deferred } from './deferred';
import { describeDevice, logDeviceServices } from './describePanel';
import { type PanelDriver, targetOn } from './panelDriver';
import { type PanelConnection, recognisePanel } from './recognisePanel';

const REQUESTED_MTU = 517;
const SCAN_MS = 10_000;

const panelServices = [IPIXEL_UUIDS.SERVICE, ILEDCOLOR_UUIDS.SERVICE];

export type LedPanelConnectionState =
  'disconnected' | 'scanning' | 'connecting' | 'connected' | 'disconnecting';

type Placed = Pick<Shot, 'position_x' | 'position_y'>;

/** The one LED panel of the app: it finds, connects and draws. Its operations tell whether they succeeded. */
class LedPanelServiceClass extends DebugConsole {
  /**
   * Set only when the panel has been recognised. While a link is still being made it is null, and
   * drawing answers false.
   */
  protected connection: PanelConnection | null = null;
  private state: LedPanelConnectionState = 'disconnected';
  /**
   * Ends the running scan, and also tells which scan is the current one.
   */
  private endScan: (() => void) | null = null;
  /** Lasts as long as the link: what an older one still tells must not touch what came after. */
  private attempt = new AbortController();
  private onStateChange: ((state: LedPanelConnectionState) => void) | null = null;
  /**
   * Called when a recognised panel is gone, by `disconnect` as well as by a lost link, but not
   * when an attempt to connect fails.
   */
  private onDisconnected: (() => void) | null = null;

  get iledColorSupportsGif(): boolean {
    return this.connection?.takesGif ?? false;
  }
  /** Others can only be shown the time as a picture, which stands still. */
  get supportsPanelClock(): boolean {
    return this.panelProtocol !== 'iledcolor';
  }

  isConnected = (): boolean => this.connection !== null;
  getConnectionState = (): LedPanelConnectionState => this.state;
  setOnStateChange = (listener: ((state: LedPanelConnectionState) => void) | null): void => {
    this.onStateChange = listener;
  };
  setOnDisconnected = (listener: (() => void) | null): void => {
    this.onDisconnected = listener;
  };

  /** Whether Bluetooth can be used; whatever is missing is told to the user. */
  initialize = isBluetoothReady;
  requestPermissions = () => bluetooth.requestPermission();
  showBluetoothPermissionAlert = () => showBluetoothAlert('Unauthorized');

  /** Resolves when it has ended: by itself, or in browsers as soon as the user has chosen. Rejects when it can't begin. */
  async startScan(
    onFound: (device: LedPanelDiscoveredDevice) => void,
    durationMs = SCAN_MS,
  ): Promise<void> {
    // An earlier scan resolves normally through this; its caller sees no error.
    this.stopScan();
    this.setConnectionState('scanning');
    debugLog('=== SCAN (all BLE devices) ===');
    const { promise: ended, resolve: end } = deferred<void>();
    this.endScan = end;
    const seen = new Set<string>();
    let panels = 0;
    try {
      const stop = await bluetooth.scan(panelServices, (device) => {
        // Drops devices seen before, and those reported after this scan was ended or replaced.
        if (this.endScan !== end || seen.has(device.id)) return;
        seen.add(device.id);
        const found = describeDevice(device);
        if (found.isKnownPanel) panels += 1;
        onFound(found);
      });
      // Where a scan yields a single choice, that choice has been made by the time `scan` returns,
      // so there is nothing more to wait for.
      const timer = setTimeout(end, bluetooth.scansOnce ? 0 : durationMs);
      // If the scan was stopped while it was still starting, this is resolved already and the scan
      // is ended at once.
      await ended;
      clearTimeout(timer);
      stop();
      debugLog(`=== SCAN END: ${seen.size} devices, ${panels} panel(s) ===`);
    } catch (error) {
      logger.error('[LedPanelService] Failed to start scan:', messageOf(error));
      throw error;
    } finally {
      // A scan that was replaced must not touch the field or the state, which belong to the newer
      // one by now.
      if (this.endScan === end) this.stopScan();
    }
  }

  stopScan(): void {
    this.endScan?.();
    this.endScan = null;
    // Only a scanning state is reset, so a call while a panel is connected doesn't report it as
    // gone.
    if (this.state === 'scanning') this.setConnectionState('disconnected');
  }

  /** Null when it failed, or when it was given up meanwhile. */
  async connect(
    device: Pick<LedPanelDiscoveredDevice, 'id' | 'name' | 'manufacturerData'>,
  ): Promise<LedPanelDevice | null> {
    this.stopScan();
    // Has to come before the new controller is stored, because it aborts the one that `attempt`
    // holds.
    this.disconnect();
    const attempt = new AbortController();
    this.attempt = attempt;
    this.setConnectionState('connecting');
    try {
      const { signal } = attempt;
      const link = await bluetooth.connect(device, { mtu: REQUESTED_MTU, signal }, () => {
        // An older link may report its end after a new attempt has begun; that must not bring down
        // the new one.
        if (attempt !== this.attempt) return;
        debugLog('!!! DEVICE DISCONNECTED !!!');
        this.handleDisconnect();
      });
      debugLog(`Connected to device: ${device.id}`);
      logDeviceServices(link.services);
      const connection = await recognisePanel(link, device.manufacturerData);
      // The link can end while the panel is being recognised. Without this check a dead link would
      // be stored as the connection.
      if (signal.aborted) throw new Error('The link has ended');
      // Stored before the state is announced, so a listener can draw as soon as it hears
      // "connected".
      this.connection = connection;
      this.setConnectionState('connected');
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
      // If a newer attempt has taken over, the state is left to that one.
      if (attempt === this.attempt) this.setConnectionState('disconnected');
      return null;
    }
  }

  /** Also breaks off a connection that is still being made. */
  disconnect(): void {
    // Only a finished connection passes through this state. An attempt still under way goes
    // straight to "disconnected".
    if (this.connection) this.setConnectionState('disconnecting');
    this.handleDisconnect();
  }

  destroy(): void {
    this.stopScan();
    this.disconnect();
  }

  private handleDisconnect(): void {
    // `disconnect` and the link's own callback can both lead here. The second one stops, so the
    // listener isn't told twice.
    if (this.attempt.signal.aborted) return;
    this.attempt.abort();
    const { connection } = this;
    // Cleared before any listener is called, so that whatever a listener starts finds no
    // connection.
    this.connection = null;
    this.setConnectionState('disconnected');
    // An attempt that was broken off has no queue to end, and nobody was told that it was
    // connected.
    if (!connection) return;
    // Operations still waiting for this panel get their answer now instead of reaching a later
    // one.
    connection.queue.end();
    this.onDisconnected?.();
    debugLog('Disconnected from LED panel');
  }

  private setConnectionState(state: LedPanelConnectionState): void {
    logger.debug('[LedPanelService] State change:', { from: this.state, to: state });
    // Stored first: a listener that asks for the state gets the new one.
    this.state = state;
    this.onStateChange?.(state);
  }

  /**
   * A missing connection is an answer, not an error, so callers need no check of their own
   * beforehand.
   */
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
  /**
   * The frame is made at the call, even if it then waits in the queue. Targets differ in this.
   */
  displayCountdown = (seconds: number, geometry: PanelGeometry) =>
    this.displayPixels(renderCountdownToPixels(seconds, geometry.width, geometry.height), geometry);
  displayLines = (lines: readonly string[], geometry: PanelGeometry) =>
    this.displayPixels(renderLinesToPixels(lines, geometry.width, geometry.height), geometry);
  displayText = (text: string, geometry: PanelGeometry) => this.displayLines([text], geometry);

  /**
   * The shots are read when the driver makes the frame. If the array is changed while the
   * operation waits, the changed shots are drawn.
   */
  displayTarget = (shots: readonly Placed[], stance: Stance, geometry: PanelGeometry) =>
    this.ask((driver) =>
      driver.displayTarget(() => targetOn(geometry, shots, stance), { clean: false }),
    );
  /** Whatever the panel shows, and whatever is known of it. */
  displayTargetClean = (shots: readonly Placed[], stance: Stance, geometry: PanelGeometry) =>
    this.ask((driver) =>
      driver.displayTarget(() => targetOn(geometry, shots, stance), { clean: true }),
    );
}

/**
 * Shared by the whole app, so listeners and the connection outlast any single screen.
 */
export const ledPanelService = new LedPanelServiceClass();

/*
 * Decides from the services of a fresh link which protocol applies, settles the size and builds a
 * queue with the matching driver. The size is taken from the advertisement first, then asked of
 * the panel where the protocol allows it, and otherwise assumed.
 */
import type { BluetoothLink } from '@/platform/bluetooth.types';
import { IPIXEL_UUIDS } from '../model/iPixelProtocol';
import { ILEDCOLOR_UUIDS } from '../model/ledColorProtocol';
import type { PanelGeometry, PanelProtocol } from '../model/ledPanelDevice';
import { DEFAULT_GEOMETRY } from '../model/panelGeometry';
import { debugLog } from './debugLog';
import { parseAdvertisedGeometry, queryGeometry } from './describePanel';
import { iPixelDriver } from './iPixelDriver';
import { ledColorDriver, takesGif } from './ledColorDriver';
import { OperationQueue } from './OperationQueue';
import type { PanelDriver } from './panelDriver';

/**
 * The queue is the one that the driver works with, so ending it ends what waits for this panel.
 */
export interface PanelConnection {
  link: BluetoothLink;
  queue: OperationQueue;
  driver: PanelDriver;
  geometry: PanelGeometry;
  takesGif: boolean;
}

/** Finds out which family a linked device belongs to, how large it is, and who drives it. */
export async function recognisePanel(
  link: BluetoothLink,
  manufacturerData: string | null,
): Promise<PanelConnection> {
  const offers = (uuid: string) => link.services.some((service) => service.uuid === uuid);
  // The order decides: a device that offers both services is driven as ipixel.
  const protocol: PanelProtocol = offers(IPIXEL_UUIDS.SERVICE)
    ? 'ipixel'
    : offers(ILEDCOLOR_UUIDS.SERVICE)
      ? 'iledcolor'
      : 'unsupported';
  debugLog(`Protocol check: ${protocol}`);
  debugLog(`Negotiated MTU: ${link.mtu ?? 'unknown'}`);
  const abilities = parseAdvertisedGeometry(manufacturerData);
  const geometry = abilities
    ? { width: abilities.width, height: abilities.height }
    : protocol === 'ipixel'
      ? await queryGeometry(link)
      : DEFAULT_GEOMETRY;
  // Without an advertisement funCode is 0, so pictures go raw and never as GIF.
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

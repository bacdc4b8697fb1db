/// <reference types="web-bluetooth" />
import { MemoryPanel, type PanelFamily } from './MemoryPanel';

interface Placed {
  name: string;
  family: PanelFamily;
  width: number;
  height: number;
}

/** In ms; a real one takes about as long. */
const OPERATION_MS = 4;

const refusal = (name: string, message: string) => new DOMException(message, name);

/** A panel as a browser sees it; it refuses whatever a browser refuses. */
class WebPanel extends EventTarget {
  readonly id: string;
  readonly name: string;
  readonly panel: MemoryPanel;
  isLinked = false;
  private isBusy = false;
  private allowed: Pick<RequestDeviceOptions, 'optionalServices' | 'optionalManufacturerData'> = {};

  constructor({ name, family, width, height }: Placed) {
    super();
    this.id = this.name = name;
    this.panel = new MemoryPanel(family, { width, height });
  }

  allow(options: RequestDeviceOptions): this {
    this.allowed = options;
    return this;
  }

  readonly gatt = {
    connect: async () => {
      await this.operate(() => {});
      this.isLinked = true;
      this.panel.mood = 'well';
      this.panel.onClosed = this.gatt.disconnect;
      return this.gatt;
    },
    disconnect: () => {
      if (!this.isLinked) return;
      this.isLinked = false;
      this.panel.mood = 'lost';
      this.dispatchEvent(new Event('gattserverdisconnected'));
    },
    getPrimaryServices: async () =>
      this.panel
        .link()
        .services.filter(({ uuid }) => this.allowed.optionalServices?.includes(uuid))
        .map(({ uuid: service, characteristics }) => ({
          uuid: service,
          getCharacteristics: async () =>
            characteristics.map((each) => this.channel(service, each)),
        })),
  };

  private channel(
    service: string,
    { uuid, canRead, canWrite, canWriteWithoutResponse, notifies }: Channel,
  ) {
    const link = this.panel.link();
    const write = (withResponse: boolean) => (value: Uint8Array) =>
      this.operate(() => link.write(service, uuid, value, { withResponse }));
    let stop = () => {};
    const channel = Object.assign(new EventTarget(), {
      uuid,
      value: undefined as DataView | undefined,
      properties: {
        read: canRead,
        write: canWrite,
        writeWithoutResponse: canWriteWithoutResponse,
        notify: notifies,
      },
      writeValueWithResponse: write(true),
      writeValueWithoutResponse: write(false),
      startNotifications: () =>
        this.operate(async () => {
          stop = await link.listen(service, uuid, (bytes) => {
            channel.value = new DataView(bytes.slice().buffer);
            channel.dispatchEvent(new Event('characteristicvaluechanged'));
          });
        }),
      stopNotifications: () => this.operate(() => stop()),
    });
    return channel;
  }

  private async operate(work: () => unknown): Promise<void> {
    if (this.isBusy) throw refusal('NetworkError', 'GATT operation already in progress.');
    this.isBusy = true;
    try {
      await new Promise((resolve) => setTimeout(resolve, OPERATION_MS));
      await work();
    } finally {
      this.isBusy = false;
    }
  }

  async watchAdvertisements(): Promise<void> {
    const bytes = this.panel.advertisement();
    const company = bytes ? bytes[0]! + 256 * bytes[1]! : 0;
    const isTold = this.allowed.optionalManufacturerData?.includes(company);
    const data = bytes && isTold ? [[company, new DataView(bytes.slice(2).buffer)]] : [];
    const event = Object.assign(new Event('advertisementreceived'), {
      rssi: -55,
      manufacturerData: new Map(data as [number, DataView][]),
    });
    setTimeout(() => this.dispatchEvent(event));
  }
}

type Channel = ReturnType<MemoryPanel['link']>['services'][number]['characteristics'][number];

/**
 * Gives a page these panels in place of the device's own Bluetooth. The user always chooses the first that can be
 * found; nobody finds one that is linked.
 */
export function placeWebPanels(placed: Placed[]): WebPanel[] {
  const panels = placed.map((each) => new WebPanel(each));
  const requestDevice = async (options: RequestDeviceOptions) => {
    if (!navigator.userActivation.isActive) throw refusal('SecurityError', 'Nobody pressed.');
    const found = panels.find(({ isLinked }) => !isLinked);
    if (!found) throw refusal('NotFoundError', 'User cancelled the requestDevice() chooser.');
    return found.allow(options);
  };
  const bluetooth = { getAvailability: async () => true, requestDevice };
  Object.defineProperty(navigator, 'bluetooth', { value: bluetooth, configurable: true });
  return panels;
}

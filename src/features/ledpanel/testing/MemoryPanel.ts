/*
 * Stands in for a real panel in tests: it decodes the written bytes and keeps the resulting
 * picture, brightness and clock. Writes branch by family into commands or checksummed frames, and
 * both gather partial data in one buffer until it is whole. Answers go to whoever listens on the
 * link. Tests read the outcome from the public fields and set others to make the panel refuse,
 * fall silent or vanish.
 */
import { unzlibSync } from 'fflate';
import type { BluetoothLink, DeviceService } from '@/platform/bluetooth.types';
import { bigEndian, littleEndian, readBigEndian } from '../model/bytes';
import { crc32c } from '../model/checksums';
import { IPIXEL_UUIDS } from '../model/iPixelProtocol';
import { ILEDCOLOR_UUIDS } from '../model/ledColorProtocol';
import type { PanelGeometry } from '../model/ledPanelDevice';
import { readGif } from './readGif';

export type PanelFamily = 'ipixel' | 'iledcolor';

const channel = (uuid: string, kind: 'write' | 'notify') => ({
  uuid,
  canRead: false,
  canWrite: kind === 'write',
  canWriteWithoutResponse: kind === 'write',
  notifies: kind === 'notify',
});

const services: Record<PanelFamily, DeviceService> = {
  ipixel: {
    uuid: IPIXEL_UUIDS.SERVICE,
    characteristics: [
      channel(IPIXEL_UUIDS.WRITE_CHAR, 'write'),
      channel(IPIXEL_UUIDS.NOTIFY_CHAR, 'notify'),
    ],
  },
  iledcolor: {
    uuid: ILEDCOLOR_UUIDS.SERVICE,
    characteristics: [
      channel(ILEDCOLOR_UUIDS.WRITE_COMMAND, 'write'),
      channel(ILEDCOLOR_UUIDS.WRITE_BULK, 'write'),
      channel(ILEDCOLOR_UUIDS.NOTIFY, 'notify'),
    ],
  },
};

/** A panel that makes a picture of the bytes that it gets, and answers as a real one does. */
export class MemoryPanel {
  /** Three bytes an LED, row by row. */
  picture: number[];
  hasClock = false;
  /**
   * Null until a brightness command has arrived.
   */
  brightness: number | null = null;
  /** Of the next writes: whether the panel takes them, answers them, or loses the link. */
  mood: 'well' | 'refusing' | 'silent' | 'lost' = 'well';
  /** Others only take what needs no response. */
  responds = true;
  /** What it could not make sense of. */
  readonly garbled: string[] = [];
  onClosed: () => void = () => {};
  private listeners = new Set<(bytes: Uint8Array) => void>();
  /**
   * For ipixel the bytes of a command that isn't whole yet; for iledcolor the file content since
   * the last header.
   */
  private unfinished: number[] = [];
  /**
   * What the last header promised; the file is checked against it at the end.
   */
  private announced: { checksum: number; length: number } | null = null;

  constructor(
    readonly family: PanelFamily,
    readonly geometry: PanelGeometry,
    private readonly deviceType = 0x81,
  ) {
    this.picture = this.dark();
  }

  private dark = () => Array<number>(this.geometry.width * this.geometry.height * 3).fill(0);

  /** As rows of letters: "." is dark, "#" white, and "o" any other light. */
  drawn(): string[] {
    const { width, height } = this.geometry;
    return Array.from({ length: height }, (_, row) =>
      Array.from({ length: width }, (_, column) => {
        // In a panel 96 wide, column 3 of row 4 starts at (4 * 96 + 3) * 3 = 1161.
        const at = (row * width + column) * 3;
        const light = this.picture.slice(at, at + 3);
        // All three parts must be above 250 for "#"; 250, 250, 250 is still "o".
        return light.every((each) => each === 0)
          ? '.'
          : light.every((each) => each > 250)
            ? '#'
            : 'o';
      }).join(''),
    );
  }

  lose(): void {
    // Set before the callback, so that a write made in answer to it already fails.
    this.mood = 'lost';
    this.onClosed();
  }

  link(): BluetoothLink {
    return {
      mtu: 247,
      services: [services[this.family]],
      write: async (_service, _characteristic, bytes, { withResponse }) => {
        // Thrown inside an async function, so the caller gets a rejected promise, as from a failed
        // write.
        if (withResponse && !this.responds) throw new Error('Write not permitted');
        // The service and characteristic are not looked at: the bytes alone tell what is meant.
        this.write(bytes);
      },
      listen: async (_service, _characteristic, onValue) => {
        this.listeners.add(onValue);
        return () => this.listeners.delete(onValue);
      },
    };
  }

  write(bytes: Uint8Array): void {
    if (this.mood === 'lost') throw new Error('Not connected');
    // Only this family refuses by failing the write. The other one takes it and says no in its
    // answer.
    if (this.mood === 'refusing' && this.family === 'ipixel') throw new Error('Refused');
    if (this.family === 'ipixel') this.readCommand(Array.from(bytes));
    else this.readFrame(bytes);
  }

  private tell(bytes: number[]): void {
    if (this.mood === 'silent') return;
    // Goes through a copy, as a listener may remove itself while it is being told.
    for (const listener of [...this.listeners]) listener(Uint8Array.from(bytes));
  }

  private readCommand(bytes: number[]): void {
    this.unfinished.push(...bytes);
    const command = this.unfinished;
    // The first two bytes give the length of the whole command, themselves included, low byte
    // first: 44 and 1 mean 44 + 256 = 300. Until that many have come, the command waits for more
    // writes.
    const length = command[0]! + 256 * command[1]!;
    if (command.length < length) return;
    // A new array, not an emptied one: `command` still refers to the old one and is read below.
    this.unfinished = [];
    // Low byte first again: 5 and 1 make 0x0105. Of the opcodes handled below, 0x0107 is accepted
    // without effect, and an unknown one is noted as garbled.
    const opcode = command[2]! + 256 * command[3]!;
    // Too many bytes mean that something else got in between. The whole lot is dropped and noted.
    if (command.length > length) {
      this.garbled.push(`${command.length} bytes for ${length}`);
    } else if (opcode === 0x0105) {
      // The colour comes before the place. Three values replace three, so the picture keeps its
      // length.
      const [r, g, b, x, y] = command.slice(5) as [number, number, number, number, number];
      this.picture.splice((y * this.geometry.width + x) * 3, 3, r, g, b);
    } else if (opcode === 0x0104) {
      this.picture = this.dark();
      this.hasClock = false;
    } else if (opcode === 0x0106) this.hasClock = true;
    else if (opcode === 0x8004) this.brightness = command[4]!;
    else if (opcode === 0x8001) this.tell([...littleEndian(5, 2), 0x01, 0x80, this.deviceType]);
    else if (opcode === 0x0002) this.showPng(Uint8Array.from(command.slice(15)));
    else if (opcode !== 0x0107) this.garbled.push(`opcode ${opcode}`);
  }

  private showPng(png: Uint8Array): void {
    const { width, height } = this.geometry;
    // Signature and header are of one length; the picture is the second chunk.
    const length = readBigEndian(png, 33, 4);
    // The chunk's length and type take eight bytes, so its data starts at 33 + 8 = 41. Only this
    // one chunk is read, so the picture must not be split over several.
    const rows = unzlibSync(png.slice(41, 41 + length));
    // Each row starts with a filter byte, which is skipped and not applied. At a width of 32 a row
    // takes 97 bytes, so row 1 is bytes 98 to 193.
    this.picture = Array.from({ length: height }, (_, row) => [
      ...rows.slice(row * (1 + width * 3) + 1, (row + 1) * (1 + width * 3)),
    ]).flat();
    this.hasClock = false;
  }

  private readFrame(frame: Uint8Array): void {
    // The last two bytes hold the sum of all the others, cut to 16 bits, high byte first.
    const sum = frame.slice(0, -2).reduce((total, byte) => total + byte, 0) & 0xffff;
    if (frame[0] !== 0x54 || readBigEndian(frame, frame.length - 2, 2) !== sum) {
      // A frame with a wrong sum gets no answer, so the sender of a chunk would wait until its
      // timeout.
      this.garbled.push('checksum');
      return;
    }
    const payload = frame.slice(4, -2);
    const opcode = frame[1];
    // Counted backwards in steps of ten: 0 is full brightness, 3 is 70.
    if (opcode === 9) this.brightness = 100 - 10 * payload[0]!;
    else if (opcode === 6) {
      this.announced = {
        checksum: readBigEndian(payload, 0, 4),
        length: readBigEndian(payload, 4, 4),
      };
      // Drops what an earlier transfer that broke off has left behind.
      this.unfinished = [];
    } else if (opcode === 0) {
      // Six bytes come before the content of a chunk. In any other mood the content isn't kept.
      if (this.mood === 'well') this.unfinished.push(...payload.slice(6));
      const isTaken = this.mood === 'well' ? 1 : 0;
      // The first four bytes of the payload are sent back, so the sender can tell which chunk is
      // meant. The last byte is 1 if it was taken.
      this.tell([0x54, 0, 0, 9, ...payload.slice(0, 4), isTaken]);
    } else if (opcode === 1) this.showFile(Uint8Array.from(this.unfinished));
  }

  private showFile(file: Uint8Array): void {
    const { checksum, length } = this.announced ?? {};
    // The length and the checksum must match the header, and the checksum must match the content.
    // Without a header both are undefined, so the file counts as broken and the old picture stays.
    const isWhole =
      file.length === length &&
      readBigEndian(file, 0, 4) === checksum &&
      crc32c(file.slice(4)) === checksum;
    if (!isWhole) {
      this.garbled.push('a broken picture');
      return;
    }
    const content = file.slice(46);
    // Byte 35 tells the two kinds of file apart. Raw content already has three bytes an LED and is
    // taken as it is.
    this.picture = file[35] === 6 ? readGif(content).flat() : [...content];
  }

  /** As such a panel advertises itself. */
  advertisement(): Uint8Array | null {
    // This family advertises no size; it has to be asked through the command that `tell` answers.
    if (this.family === 'ipixel') return null;
    const { width, height } = this.geometry;
    // Height comes before width, high byte first: 96 by 16 gives 0, 16, 0, 96.
    const size = [...bigEndian(height, 2), ...bigEndian(width, 2)];
    return Uint8Array.from([0, 0x54, 0x42, 0x44, 0, ...size, 3, 0, 0, 1, 0, 0, 0, 4]);
  }
}

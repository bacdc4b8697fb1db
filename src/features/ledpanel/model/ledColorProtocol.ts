import { bigEndian, readBigEndian, slices } from './bytes';
import { crc32c } from './checksums';
import { type PanelPixel, pixelsByPlace } from './panelFrames';

export const ILEDCOLOR_UUIDS = {
  SERVICE: '0000a950-0000-1000-8000-00805f9b34fb',
  WRITE_COMMAND: '0000a951-0000-1000-8000-00805f9b34fb',
  WRITE_BULK: '0000a952-0000-1000-8000-00805f9b34fb',
  NOTIFY: '0000a953-0000-1000-8000-00805f9b34fb',
} as const;

/** Takes new firmware: nothing of ours may ever reach it. */
export const ILEDCOLOR_OTA_SERVICE = '0000ae00-0000-1000-8000-00805f9b34fb';

export const isIledColorOtaUuid = (uuid: string) => /^(0000ae0[012]-|ae0[012]$)/i.test(uuid);

export const ILEDCOLOR_OPCODES = {
  BULK_CHUNK: 0,
  BULK_END: 1,
  CLEAR_PROGRAMS: 2,
  ADD_PROGRAM: 3,
  TEMPORARY_PROGRAM: 6,
  SELECT_PROGRAM: 7,
  FINISH_PLAYLIST: 8,
  BRIGHTNESS: 9,
  POWER: 10,
  ROTATION: 11,
  SET_TIME: 12,
  QUERY_IMAGE_COUNT: 13,
  SET_PASSWORD: 14,
  VERIFY_PASSWORD: 15,
} as const;

const START = 0x54;
const FULL_COLOR = 3;

export function buildIledColorFrame(opcode: number, payload: ArrayLike<number>): Uint8Array {
  const content = [
    START,
    opcode & 0xff,
    ...bigEndian(payload.length + 2, 2),
    ...Array.from(payload),
  ];
  const sum = content.reduce((total, byte) => total + byte, 0);
  return Uint8Array.from([...content, ...bigEndian(sum, 2)]);
}

const withZeros = (value: number) => [value, 0, 0, 0, 0, 0, 0, 0, 0];

/** The panel counts ten steps, and downwards. */
export function encodeIledColorBrightness(brightness: number): Uint8Array {
  const percent = Number.isFinite(brightness) ? Math.round(brightness) : 0;
  const level = Math.round(Math.min(100, Math.max(0, percent)) / 10);
  return buildIledColorFrame(ILEDCOLOR_OPCODES.BRIGHTNESS, withZeros(10 - level));
}

export const encodeIledColorPower = (isOn: boolean) =>
  buildIledColorFrame(ILEDCOLOR_OPCODES.POWER, withZeros(isOn ? 1 : 0));
export const encodeIledColorBulkEnd = () => buildIledColorFrame(ILEDCOLOR_OPCODES.BULK_END, [1]);

export const encodeIledColorQuery = () =>
  buildIledColorFrame(ILEDCOLOR_OPCODES.QUERY_IMAGE_COUNT, [0]);
/** Six bytes, which the panel's owner knows. */
export const encodeIledColorVerifyPassword = (password: ArrayLike<number>) =>
  buildIledColorFrame(ILEDCOLOR_OPCODES.VERIFY_PASSWORD, password);

export const iledColorTimePayload = (date: Date) => [
  (date.getFullYear() - 2000) & 0xff,
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
  date.getSeconds(),
  date.getDay(),
];

export interface IledColorAbilities {
  width: number;
  height: number;
  /** 3 is full colour; with any other an LED is on or off. */
  colorType: number;
  versionCode: number;
  funCode: number;
}

const MARKER = [0x54, 0x42, 0x44];
const ABILITIES_LENGTH = 17;

/** What a panel tells of itself in its advertisement: from the byte before the letters TBD on. */
export function parseIledColorAdvertisement(data: Uint8Array): IledColorAbilities | null {
  const marker = data.findIndex((_, at) =>
    MARKER.every((byte, index) => data[at + index] === byte),
  );
  if (marker < 1 || data.length < marker - 1 + ABILITIES_LENGTH) return null;
  const at = (offset: number) => readBigEndian(data, marker - 1 + offset, 2);
  const [height, width] = [at(5), at(7)];
  if (width === 0 || height === 0) return null;
  return {
    width,
    height,
    colorType: data[marker + 8]!,
    versionCode: at(11),
    funCode: at(15),
  };
}

export const isIledColorAdvertisement = (data: Uint8Array | null | undefined) =>
  Boolean(data && parseIledColorAdvertisement(data));

export function gammaCorrect(value: number): number {
  const light = Math.min(255, Math.max(0, value)) / 255;
  return Math.round(255 * light * light);
}

export function encodeIledColorPixels(
  pixels: readonly PanelPixel[],
  width: number,
  height: number,
  colorType: number,
): Uint8Array {
  const byPlace = pixelsByPlace(pixels, width, height);
  if (colorType === FULL_COLOR) {
    const bytes = new Uint8Array(width * height * 3);
    for (const [place, { r, g, b }] of byPlace) bytes.set([r, g, b].map(gammaCorrect), place * 3);
    return bytes;
  }
  // A bit an LED, column by column; eight rows share a byte.
  const columnBytes = Math.ceil(height / 8);
  const bytes = new Uint8Array(width * columnBytes);
  for (const [place, { r, g, b }] of byPlace) {
    if (r + g + b <= 0) continue;
    const [x, y] = [place % width, Math.floor(place / width)];
    bytes[x * columnBytes + Math.floor(y / 8)]! |= 0x80 >> (y % 8);
  }
  return bytes;
}

/** A picture as the panel's own kind of file, behind its checksum. */
function buildResource(
  content: Uint8Array,
  width: number,
  height: number,
  [kind, second, stay, speed]: [kind: number, second: number, stay: number, speed: number],
): Uint8Array {
  const parameters = [
    ...[0, 0, 0, 0, ...bigEndian(width, 2), ...bigEndian(height, 2)],
    ...[0, 0, 0, kind, 0, second, 0, 0],
    ...[stay, 0, speed, 0, 0, 0],
  ];
  const head = [1, 0, 0, 0, ...Array(16).fill(0), ...parameters];
  const resource = new Uint8Array(4 + head.length + content.length);
  resource.set(head, 4);
  resource.set(content, 4 + head.length);
  resource.set(bigEndian(crc32c(resource.subarray(4)), 4));
  return resource;
}

export const buildIledColorResource = (
  pixels: Uint8Array,
  width: number,
  height: number,
  speed = 10,
) => buildResource(pixels, width, height, [1, 1, 30, speed]);

export const buildIledColorGifResource = (
  gif: Uint8Array,
  width: number,
  height: number,
  speed = 10,
  stay = 10,
) => buildResource(gif, width, height, [6, 0, stay, speed]);

/** Announces a resource by its checksum and length. */
export const buildIledColorHeaderFrame = (resource: Uint8Array) =>
  buildIledColorFrame(ILEDCOLOR_OPCODES.TEMPORARY_PROGRAM, [
    ...resource.subarray(0, 4),
    ...bigEndian(resource.length, 4),
    0,
    0,
    0,
  ]);

/** What a write can carry where the link hasn't told it. */
const DEFAULT_MTU = 180;
/** Of a write: the frame around a slice, and room that the panel needs. */
const OVERHEAD = 32;

export function buildIledColorChunkFrames(resource: Uint8Array, mtu?: number | null): Uint8Array[] {
  const room = mtu && mtu > 23 ? mtu : DEFAULT_MTU;
  return slices(resource, Math.max(1, room - OVERHEAD)).map((slice, index) =>
    buildIledColorFrame(ILEDCOLOR_OPCODES.BULK_CHUNK, [
      ...bigEndian(index, 4),
      ...bigEndian(slice.length, 2),
      ...slice,
    ]),
  );
}

export const isIledColorChunkAck = (bytes: Uint8Array) =>
  bytes[0] === START && bytes[1] === ILEDCOLOR_OPCODES.BULK_CHUNK && bytes.length > 8;
export const iledColorAckIndex = (bytes: Uint8Array) =>
  isIledColorChunkAck(bytes) ? readBigEndian(bytes, 4, 4) : null;
export const isIledColorChunkAccepted = (bytes: Uint8Array) =>
  isIledColorChunkAck(bytes) && bytes[8] === 1;

export const formatHex = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join(' ');

type HexCommand = { ok: true; bytes: Uint8Array } | { ok: false; error: string };

/** What somebody has typed into the raw console. */
export function parseHexCommand(text: string): HexCommand {
  const digits = text.replace(/0x/gi, '').replace(/[\s,:-]/g, '');
  if (!digits) return { ok: false, error: 'Nothing to send' };
  const [wrong] = digits.match(/[^0-9a-f]/iu) ?? [];
  if (wrong) return { ok: false, error: `Not hex: "${wrong}"` };
  if (digits.length % 2) {
    return { ok: false, error: `Odd number of digits (${digits.length})` };
  }
  const bytes = digits.match(/../g)!.map((pair) => Number.parseInt(pair, 16));
  return { ok: true, bytes: Uint8Array.from(bytes) };
}

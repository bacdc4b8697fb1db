import { logger } from '@/shared/logger';
import { littleEndian, slices } from './bytes';
import { crc32 } from './checksums';
import type { PanelGeometry } from './ledPanelDevice';

export const IPIXEL_UUIDS = {
  SERVICE: '000000fa-0000-1000-8000-00805f9b34fb',
  WRITE_CHAR: '0000fa02-0000-1000-8000-00805f9b34fb',
  NOTIFY_CHAR: '0000fa03-0000-1000-8000-00805f9b34fb',
} as const;

export const IPIXEL_OPCODES = {
  POWER: 0x0107,
  BRIGHTNESS: 0x8004,
  CLOCK: 0x0106,
  DIY_MODE: 0x0104,
  SET_PIXEL: 0x0105,
  DISPLAY_PNG: 0x0002,
  DISPLAY_GIF: 0x0003,
  SCREEN_SELECT: 0x8007,
  FLIP_DISPLAY: 0x8006,
  SET_TIME: 0x8001,
} as const;

/** What a panel tells of itself is one of these codes. */
export const DEVICE_TYPE_SIZES = new Map<number, [width: number, height: number]>([
  [0x80, [64, 64]],
  [0x81, [32, 32]],
  [0x82, [32, 16]],
  [0x83, [64, 16]],
  [0x84, [96, 16]],
  [0x85, [64, 20]],
  [0x86, [128, 32]],
  [0x87, [144, 16]],
  [0x88, [192, 16]],
  [0x89, [48, 24]],
  [0x8a, [64, 32]],
  [0x8b, [96, 32]],
  [0x8c, [128, 32]],
  [0x8d, [96, 32]],
  [0x8e, [160, 32]],
  [0x8f, [192, 32]],
  [0x90, [256, 32]],
  [0x91, [320, 32]],
  [0x92, [384, 32]],
  [0x93, [448, 32]],
]);

/** The panel's own clock faces. */
export const CLOCK_STYLE_COUNT = 8;
/** Where a picture is shown without being kept. */
export const TEMPORARY_SCREEN = 101;
const PICTURE_SLICE = 512;

const log = (...values: unknown[]) => logger.debug('[LedPanelProtocol]', ...values);

const frame = (opcode: number, payload: number[]) =>
  Uint8Array.from([
    ...littleEndian(payload.length + 4, 2),
    ...littleEndian(opcode, 2),
    ...payload.map((byte) => byte & 0xff),
  ]);

export function encodeBrightnessCommand(brightness: number): Uint8Array {
  const percent = Math.min(100, Math.max(1, Math.round(brightness)));
  log('Encoding brightness command:', percent);
  return frame(IPIXEL_OPCODES.BRIGHTNESS, [percent]);
}

export function encodePowerCommand(isOn: boolean): Uint8Array {
  log('Encoding power command:', isOn);
  return frame(IPIXEL_OPCODES.POWER, [isOn ? 1 : 0]);
}

export function encodeClearCommand(): Uint8Array {
  log('Encoding clear screen command');
  return frame(IPIXEL_OPCODES.DIY_MODE, [1]);
}

/** Starts the panel's own clock. */
export function encodeClockCommand(is24Hour = true, date = new Date(), style = 0): Uint8Array {
  log('Encoding clock command:', { is24Hour, style });
  return frame(IPIXEL_OPCODES.CLOCK, [
    ((style % CLOCK_STYLE_COUNT) + CLOCK_STYLE_COUNT) % CLOCK_STYLE_COUNT,
    is24Hour ? 1 : 0,
    0,
    date.getFullYear() - 2000,
    date.getMonth() + 1,
    date.getDate(),
    date.getDay(),
  ]);
}

/** The panel answers with its size. */
export function encodeSetTimeCommand(date = new Date()): Uint8Array {
  log('Encoding set time command');
  return frame(IPIXEL_OPCODES.SET_TIME, [date.getHours(), date.getMinutes(), date.getSeconds(), 0]);
}

export const encodeSetPixelCommand = (x: number, y: number, r: number, g: number, b: number) =>
  frame(IPIXEL_OPCODES.SET_PIXEL, [0, r, g, b, x, y]);

/** One command in slices, to be written one after another with nothing in between. */
export function encodeDisplayPngCommand(png: Uint8Array, buffer = TEMPORARY_SCREEN): Uint8Array[] {
  log('Encoding display PNG command:', { dataSize: png.length, buffer });
  const header = [
    ...littleEndian(png.length + 15, 2),
    ...littleEndian(IPIXEL_OPCODES.DISPLAY_PNG, 2),
    0,
    ...littleEndian(png.length, 4),
    ...littleEndian(crc32(png), 4),
    0,
    buffer & 0xff,
  ];
  const command = new Uint8Array(header.length + png.length);
  command.set(header);
  command.set(png, header.length);
  const chunks = slices(command, PICTURE_SLICE);
  log('Split into chunks:', chunks.length);
  return chunks;
}

export function parseGeometryNotification(bytes: Uint8Array): PanelGeometry | null {
  if (bytes.length < 5 || bytes[2] !== 0x01 || bytes[3] !== 0x80) return null;
  const size = DEVICE_TYPE_SIZES.get(bytes[4]!);
  return size ? { width: size[0], height: size[1] } : null;
}

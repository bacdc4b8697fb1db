import { inflateSync } from 'node:zlib';
import { fromBase64, toBase64 } from './bytes';
import { crc32, crc32c } from './checksums';
import {
  encodeBrightnessCommand,
  encodeClearCommand,
  encodeClockCommand,
  encodeDisplayPngCommand,
  encodePowerCommand,
  encodeSetPixelCommand,
  encodeSetTimeCommand,
  parseGeometryNotification,
} from './iPixelProtocol';
import { encodeIledColorGif } from './ledColorGif';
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
  encodeIledColorQuery,
  encodeIledColorVerifyPassword,
  gammaCorrect,
  iledColorAckIndex,
  iledColorTimePayload,
  isIledColorChunkAccepted,
  isIledColorOtaUuid,
  parseHexCommand,
  parseIledColorAdvertisement,
} from './ledColorProtocol';
import { createSimplePng } from './png';

const hex = (bytes: Uint8Array) => Buffer.from(bytes).toString('hex').toUpperCase();
const bytes = (text: string) => Uint8Array.from(Buffer.from(text.replaceAll(' ', ''), 'hex'));
const letters = (text: string) => Uint8Array.from(Buffer.from(text));
const afternoon = new Date(2025, 2, 7, 14, 5, 9);

test('both checksums are the usual ones', () => {
  expect([crc32, crc32c].map((of) => of(letters('123456789')).toString(16))).toEqual([
    'cbf43926',
    'e3069283',
  ]);
});

test.each([
  { command: 'half the light', frame: encodeBrightnessCommand(49.5), sent: '0500048032' },
  { command: 'no light', frame: encodeBrightnessCommand(-5), sent: '0500048001' },
  { command: 'on', frame: encodePowerCommand(true), sent: '0500070101' },
  { command: 'clear', frame: encodeClearCommand(), sent: '0500040101' },
  { command: 'clock', frame: encodeClockCommand(true, afternoon), sent: '0B00060100010019030705' },
  {
    command: 'clock before the first face',
    frame: encodeClockCommand(false, afternoon, -1),
    sent: '0B00060107000019030705',
  },
  { command: 'time', frame: encodeSetTimeCommand(afternoon), sent: '080001800E050900' },
  {
    command: 'one LED',
    frame: encodeSetPixelCommand(3, 4, 255, 0, 0),
    sent: '0A00050100FF00000304',
  },
])('an iPixel panel is told: $command', ({ frame, sent }) => expect(hex(frame)).toBe(sent));

test('a picture goes to an iPixel panel as one command in slices', () => {
  const sizes = (png: number) =>
    encodeDisplayPngCommand(new Uint8Array(png)).map(({ length }) => length);
  expect([sizes(1000), sizes(497)]).toEqual([[512, 503], [512]]);
  const [command] = encodeDisplayPngCommand(letters('123456789'));
  expect(hex(command!).slice(0, 30)).toBe('180002000009000000' + '2639F4CB' + '0065');
});

test('an iPixel panel tells its size', () => {
  const sizeIn = (text: string) => parseGeometryNotification(bytes(text));
  expect(sizeIn('00 00 01 80 8B')).toEqual({ width: 96, height: 32 });
  expect(['00 00 01 80 7F', '00 00 01 80', '00 00 02 80 81'].map(sizeIn)).toEqual([
    null,
    null,
    null,
  ]);
});

test('a PNG holds the rows as they are', () => {
  const png = createSimplePng(Uint8Array.from([1, 2, 3, 4, 5, 6]), 1, 2);
  const at = Buffer.from(png).indexOf('IDAT');
  const length = Buffer.from(png).readUInt32BE(at - 4);
  expect([...inflateSync(png.slice(at + 4, at + 4 + length))]).toEqual([0, 1, 2, 3, 0, 4, 5, 6]);
});

test.each([
  {
    command: 'half the light',
    frame: encodeIledColorBrightness(50),
    sent: '5409000B050000000000000000006D',
  },
  { command: 'on', frame: encodeIledColorPower(true), sent: '540A000B010000000000000000006A' },
  { command: 'the end', frame: encodeIledColorBulkEnd(), sent: '54010003010059' },
  { command: 'how many pictures?', frame: encodeIledColorQuery(), sent: '540D0003000064' },
  {
    command: 'its password',
    frame: encodeIledColorVerifyPassword([1, 2, 3, 4, 5, 6]),
    sent: '540F00080102030405060080',
  },
  {
    command: 'time',
    frame: buildIledColorFrame(12, iledColorTimePayload(afternoon)),
    sent: '540C00091903070E05090500AD',
  },
])('an iLEDColor panel is told: $command', ({ frame, sent }) => expect(hex(frame)).toBe(sent));

test('its brightness counts downwards in tens', () => {
  const levels = [0, 4, 5, 45, 94, 95, Number.NaN].map(
    (each) => encodeIledColorBrightness(each)[4],
  );
  expect(levels).toEqual([10, 10, 9, 5, 1, 0, 10]);
});

test('an advertisement tells size and abilities', () => {
  const block = '07 54 42 44 00 00 10 00 60 03 00 01 02 00 00 00 04';
  const told = { width: 96, height: 16, colorType: 3, versionCode: 258, funCode: 4 };
  expect(parseIledColorAdvertisement(bytes(block))).toEqual(told);
  expect(parseIledColorAdvertisement(bytes(`AA BB ${block} FF`))).toEqual(told);
  for (const broken of [block.slice(3), block.slice(0, -3), block.replace('00 60', '00 00')]) {
    expect(parseIledColorAdvertisement(bytes(broken))).toBeNull();
  }
});

test('nothing of ours reaches the channel for firmware', () => {
  const uuids = ['0000AE01-0000-1000-8000-00805f9b34fb', 'ae02', 'a952', '0000ae03-0000'];
  expect(uuids.map(isIledColorOtaUuid)).toEqual([true, true, false, false]);
});

test('pixels become light: full colour by rows, one colour by columns', () => {
  const white = { r: 255, g: 255, b: 255 };
  const pixels = [
    { x: 1, y: 0, color: { r: 128, g: 64, b: 11 } },
    { x: 0, y: 8, color: white },
    { x: 5, y: 0, color: white },
  ];
  expect([...encodeIledColorPixels(pixels.slice(0, 1), 2, 1, 3)]).toEqual([0, 0, 0, 64, 16, 0]);
  expect(hex(encodeIledColorPixels(pixels, 2, 9, 1))).toBe('00808000');
  expect([16, 200, 300].map(gammaCorrect)).toEqual([1, 157, 255]);
});

test('a picture becomes a resource, announced and sent in numbered pieces', () => {
  const raw = buildIledColorResource(new Uint8Array(4608), 96, 16);
  expect(raw).toHaveLength(4654);
  expect(hex(raw.slice(4, 46))).toBe(
    `01000000${'00'.repeat(16)}000000000060001000000001000100001E000A000000`,
  );
  const gif = buildIledColorGifResource(new Uint8Array(1), 96, 16, 10, 255);
  expect(hex(gif.slice(35, 43))).toBe('0600000000FF000A');
  const header = buildIledColorHeaderFrame(raw);
  expect([header.length, hex(header.slice(8, 12))]).toEqual([17, '0000122E']);
  const sizes = (mtu?: number) =>
    buildIledColorChunkFrames(raw, mtu).map(({ length }) => length - 12);
  expect([sizes(517)[0], sizes(247)[0], sizes()[0], sizes(23)[0], sizes(24)[0]]).toEqual([
    485, 215, 148, 148, 1,
  ]);
  expect(hex(buildIledColorChunkFrames(raw)[1]!.slice(0, 10))).toBe('5400009C000000010094');
});

test('the panel answers each piece', () => {
  const answer = (text: string) => [
    iledColorAckIndex(bytes(text)),
    isIledColorChunkAccepted(bytes(text)),
  ];
  expect(answer('54 00 00 0A 00 00 00 07 01')).toEqual([7, true]);
  expect(answer('54 00 00 0A 00 00 00 07 00')).toEqual([7, false]);
  expect(answer('54 00 00 0A 00 00 00 07')).toEqual([null, false]);
});

test('a still GIF', () => {
  const red = [{ x: 0, y: 0, color: { r: 255, g: 0, b: 0 } }];
  const gif = encodeIledColorGif(red, 2, 1);
  expect(hex(gif)).toBe(
    '4749463839610200010080000000000' + '0FF00002C000000000200010000' + '02020C0A003B',
  );
});

test.each([
  ['0x54,0x01', '5401'],
  ['54:01-00', '540100'],
  ['0X0x12', '12'],
  ['  ', 'Nothing to send'],
  ['12 G4', 'Not hex: "G"'],
  ['5401 0', 'Odd number of digits (5)'],
])('the raw console reads %s', (text, read) => {
  const command = parseHexCommand(text);
  expect(command.ok ? hex(command.bytes) : command.error).toBe(read);
});

test('base64 goes both ways, also where it is broken', () => {
  expect(['abc', 'ab', 'a', ''].map((text) => toBase64(letters(text)))).toEqual([
    'YWJj',
    'YWI=',
    'YQ==',
    '',
  ]);
  const read = (text: string) => Buffer.from(fromBase64(text)).toString();
  expect([read('YWI='), read('YWI'), read('Y'), fromBase64('YW I=').length]).toEqual([
    'ab',
    'ab',
    '',
    3,
  ]);
});

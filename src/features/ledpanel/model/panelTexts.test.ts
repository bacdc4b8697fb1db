import { renderCountdownToPixels, renderLinesToPixels } from './panelFrames';
import {
  composePanelLines,
  formatPanelDistance,
  formatPanelPace,
  type PanelReading,
  parseOffsetKm,
  planCountdownThenUp,
  sanitiseOffsetInput,
} from './panelReadouts';
import { composePanelMessage, sanitisePanelText } from './panelText';
import {
  formatPanelMinutesSeconds,
  formatPanelTime,
  panelTimeCandidates,
  planLedClockDisplay,
} from './panelTimes';
import { renderTargetToPixels } from './targetFrame';

const square = { width: 32, height: 32 };
const wide = { width: 64, height: 16 };

test.each([
  ['Příliš žluťoučký kůň', 'PRILIS ZLUTOUCKY KUN'],
  ['Straße', 'STRASSE'],
  ['„Łódź”', '"LODZ"'],
  ['€5 zł', '5 ZL'],
  ['Szczęść\tą', 'SZCZESCA'],
  ['…'.repeat(121), '.'.repeat(360)],
])('%s becomes what a panel can draw', (text, drawn) => {
  expect(sanitisePanelText(text)).toBe(drawn);
});

test.each([
  { text: 'Go Anna', on: square, lines: ['GO', 'ANNA'], overflow: false },
  { text: 'Go Anna', on: wide, lines: ['GO ANNA'], overflow: false },
  { text: 'supercalifragilistic', on: square, lines: ['SUPE', 'RCAL', 'IFRA'], overflow: true },
  { text: 'Hello\n\nworld', on: wide, lines: ['HELLO', 'WORLD'], overflow: false },
  { text: 'ž  €', on: wide, lines: ['Z'], overflow: false },
  { text: '', on: square, lines: [], overflow: false },
])('"$text" takes the rows $lines', ({ text, on, lines, overflow }) => {
  expect(composePanelMessage(text, on)).toMatchObject({ lines, overflow });
});

test('times take the longest form that fits', () => {
  const texts = (seconds: number, width: number, height = width) => [
    formatPanelMinutesSeconds(seconds, width, height).text,
    formatPanelTime(seconds, width, height).text,
  ];
  expect(texts(3725, 64)).toEqual(['62:05', '01:02:05']);
  expect(texts(6000, 32)).toEqual(['6000', '6000']);
  expect(texts(59.9, 16)).toEqual(['59', '59']);
  expect(formatPanelTime(10_000, 32)).toMatchObject({ text: '9999', saturated: true });
  expect(panelTimeCandidates(3725)).toEqual(['1:02:05', '62:05', '3725']);
  expect(panelTimeCandidates(600)).toEqual(['10:00', '600']);
});

test.each([
  { ahead: 1, seconds: 1 },
  { ahead: 9_999_000, seconds: 9999 },
  { ahead: 9_999_001 },
  { ahead: 0 },
])('$ahead ms before a start the clock counts $seconds', ({ ahead, seconds }) => {
  expect(planLedClockDisplay(ahead, 0)).toMatchObject(seconds ? { seconds } : { kind: 'clock' });
});

test('the track clock counts down to the start, then up', () => {
  const at = (now: number) => Object.values(planCountdownThenUp(0, 10, now)).join(' ');
  expect([2300, 9001, 10_000, 12_999].map(at)).toEqual([
    'countdown 8',
    'countdown 1',
    'countup 0',
    'countup 2',
  ]);
});

test.each([
  [850.4, '850m'],
  [999.5, '1000m'],
  [1999, '1,9km'],
  [1_234_567, '1234km'],
  [12_345_678, '9999km'],
  [Number.NaN, '0m'],
])('%s m read %s', (metres, read) => {
  const { text, unit } = formatPanelDistance(metres, 32);
  expect(text + unit).toBe(read);
});

test('a pace is shown up to 99:59', () => {
  expect([245.4, 59, 5999.4, 5999.5, 0, null].map((pace) => formatPanelPace(pace, 32))).toEqual([
    '4:05',
    '0:59',
    '99:59',
    null,
    null,
    null,
  ]);
});

test('a start distance is typed with a comma or a point', () => {
  expect(['12,5', '.5', '12,', ',', '1,2,3', '99999'].map(parseOffsetKm)).toEqual([
    12_500, 500, 12_000, 0, 0, 9_999_000,
  ]);
  expect(['12.345', '123456', '1a2,b3c4', '7.,5', '.5'].map(sanitiseOffsetInput)).toEqual([
    '12,3',
    '1234',
    '12,3',
    '7,5',
    ',5',
  ]);
});

const all: PanelReading[] = ['time', 'pace', 'distance'];
const values = {
  distance: '2,5',
  distanceUnit: 'km',
  pace: '4:05',
  time: ['12:34', '754'],
} as const;

test.each([
  { on: [32, 32], readings: all, lines: ['2,5k', '4:05'] },
  { on: [64, 16], readings: all, lines: ['2,5km', '4:05'] },
  { on: [64, 16], readings: ['distance', 'time'], lines: ['2,5km', '12:34'] },
  { on: [96, 16], readings: ['distance', 'time'], lines: ['2,5km 12:34'] },
  { on: [32, 8], readings: all, lines: ['2,5k'] },
  { on: [32, 32], readings: ['time'], lines: ['12:34'] },
  { on: [32, 32], readings: [], lines: [] },
])('$readings on $on LEDs: $lines', ({ on: [width, height], readings, lines }) => {
  expect(composePanelLines(readings as PanelReading[], values, width!, height)).toEqual(lines);
});

test('text stands in the middle, and the last seconds are red', () => {
  const xs = renderLinesToPixels(['12'], 32).map(({ x }) => x);
  expect([Math.min(...xs), Math.max(...xs)]).toEqual([11, 21]);
  expect(renderLinesToPixels(['', 'A', ''], 32)).toEqual(renderLinesToPixels(['A'], 32));
  expect([3, 4].map((left) => renderCountdownToPixels(left, 32)[0]!.color.g)).toEqual([0, 255]);
});

test('a target has its rings and its shots, each LED once', () => {
  const draw = (side: number, ...shots: [number, number][]) =>
    renderTargetToPixels(
      shots.map(([position_x, position_y]) => ({ position_x, position_y })),
      { resolution: side, stance: 'prone' },
    );
  const rings = (side: number) => draw(side).filter(({ color }) => color.b === 100).length;
  expect([16, 20, 24, 32, 64, 3].map(rings)).toEqual([88, 112, 136, 176, 384, 0]);
  const hits = draw(32, [50, 50], [-50, 150], [100, 100]).filter(({ color }) => color.r === 255);
  expect(hits.map(({ x, y }) => [x, y])).toEqual([
    [16, 16],
    [0, 31],
    [31, 31],
  ]);
});

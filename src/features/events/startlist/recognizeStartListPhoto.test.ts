import * as picker from '@/platform/imagePicker';
import { startListOcr } from '@/platform/startListOcr';
import { recognizeStartListPhoto } from './recognizeStartListPhoto';

jest.mock('@/platform/discardPicked');

/** The name with a narrow gap, and the line of the table behind it. */
const printed = '12 RIVERKim| 05 JW CZE 10:05:30';
const words = printed
  .split(' ')
  .map((text, index) => ({ text, x: index * 100, y: 10, w: 80, h: 20 }));

test.each([
  { lies: 'upright', turns: [] },
  { lies: 'on its left side', turns: [90] },
  { lies: 'on its right side', turns: [90, -90] },
])('a page that lies $lies is read after the turns $turns', async ({ turns }) => {
  const legible = ['photo', ...turns.map(String)].at(-1);
  jest
    .spyOn(startListOcr, 'recognize')
    .mockImplementation(async (uri) => ({ words: uri === legible ? words : [] }));
  const turn = jest
    .spyOn(picker, 'shrinkPhoto')
    .mockImplementation(async (photo, copy) => ({ ...photo, uri: String(copy.turn) }));
  expect(await recognizeStartListPhoto('photo', 2026)).toMatchObject({
    rows: [{ name: 'RIVER Kim' }],
  });
  expect(turn.mock.calls.map(([, copy]) => copy.turn)).toEqual(turns);
  turn.mockRestore();
});

test('a cancelled page is not turned and read again', async () => {
  const stopping = new AbortController();
  jest.spyOn(startListOcr, 'recognize').mockImplementation(async () => {
    stopping.abort();
    return { words: [] };
  });
  const turn = jest.spyOn(picker, 'shrinkPhoto');
  await expect(recognizeStartListPhoto('photo', 2026, stopping.signal)).rejects.toThrow();
  expect(turn).not.toHaveBeenCalled();
});

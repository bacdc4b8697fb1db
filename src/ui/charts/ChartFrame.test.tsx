import { act, fireEvent, screen } from '@testing-library/react';
import { layOut } from '@/testing/layOut';
import { renderInApp } from '@/testing/render';
import { ChartFrame } from './ChartFrame';

const moods = [2, 4, 5];

beforeAll(() => layOut(308));

/** Its points stand at 4, 154 and 304. */
async function showChart() {
  await renderInApp(
    <ChartFrame
      label="Mood"
      height={100}
      count={moods.length}
      bottom={0}
      top={5}
      valuesAt={(index) => ({
        title: `Day ${index + 1}`,
        rows: [{ label: 'Mood', text: String(moods[index]) }, { text: 'rested' }],
      })}
    >
      {() => null}
    </ChartFrame>,
  );
  const area = await screen.findByRole('slider', { name: 'Mood' });
  return {
    /** What a screen reader says of it; the tooltip shows the same. */
    heard: () => {
      const text = area.getAttribute('aria-valuetext');
      const day = screen.queryByText(/^Day/)?.textContent;
      expect(day).toBe(text?.match(/^Day \d/)?.[0]);
      return text;
    },
    touch: (...xs: number[]) =>
      act(async () => {
        fireEvent.mouseDown(area, { clientX: xs[0], buttons: 1 });
        for (const clientX of xs.slice(1)) fireEvent.mouseMove(area, { clientX, buttons: 1 });
        fireEvent.mouseUp(area, { clientX: xs.at(-1) });
      }),
    press: (key: string) => act(async () => void fireEvent.keyDown(area, { key })),
  };
}

test('a touch picks the nearest point, and leaves it when it comes again', async () => {
  const { heard, touch } = await showChart();
  expect(heard()).toBe('Tap a point for its value');
  await touch(100);
  expect(heard()).toBe('Day 2: Mood: 4, rested');
  await touch(300);
  expect(heard()).toContain('Day 3');
  await touch(290);
  expect(heard()).toBe('Tap a point for its value');
});

test('a drag takes the pick along, and it stays where the finger ends', async () => {
  const { heard, touch } = await showChart();
  await touch(10, 60, 150);
  expect(heard()).toContain('Day 2');
  await touch(150, 200, 160);
  expect(heard()).toContain('Day 2');
});

test('arrow keys go from point to point, and not beyond the ends', async () => {
  const { heard, press } = await showChart();
  await press('ArrowLeft');
  expect(heard()).toContain('Day 3');
  await press('ArrowRight');
  expect(heard()).toContain('Day 3');
  await press('ArrowLeft');
  expect(heard()).toContain('Day 2');
});

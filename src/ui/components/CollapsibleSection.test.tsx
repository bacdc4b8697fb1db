import { act, fireEvent, screen } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { renderInApp } from '@/testing/render';
import { CollapsibleSection } from './CollapsibleSection';

const Body = jest.fn(() => null);

const show = (defaultCollapsed?: boolean) =>
  renderInApp(
    <CollapsibleSection sectionId="stats.map" title="Heat map" defaultCollapsed={defaultCollapsed}>
      <Body />
    </CollapsibleSection>,
  );

const header = () => screen.getByRole('button', { name: 'Heat map' });
const isOpen = () => header().getAttribute('aria-expanded') === 'true';
const press = () => act(async () => fireEvent.click(header()));

beforeEach(() => {
  useStore.getState().setCollapsedSections({});
  Body.mockClear();
});

test.each([
  { remembered: undefined, defaultCollapsed: undefined, open: true },
  { remembered: undefined, defaultCollapsed: true, open: false },
  { remembered: false, defaultCollapsed: true, open: true },
  { remembered: true, defaultCollapsed: false, open: false },
])('remembered $remembered, default $defaultCollapsed: open is $open', async (section) => {
  const { remembered, defaultCollapsed, open } = section;
  if (remembered !== undefined) useStore.getState().setSectionCollapsed('stats.map', remembered);
  await show(defaultCollapsed);
  expect(isOpen()).toBe(open);
  // A folded body costs nothing.
  expect(Body.mock.calls.length > 0).toBe(open);
});

test('the device remembers each section that was pressed', async () => {
  useStore.getState().setCollapsedSections({ 'stats.timing': true });
  await show();
  await press();
  expect(isOpen()).toBe(false);
  expect(await storage.getCollapsedSections()).toEqual({ 'stats.timing': true, 'stats.map': true });
  await press();
  expect((await storage.getCollapsedSections())['stats.map']).toBe(false);
});

test('a section folds also when the device can not remember it', async () => {
  const write = jest.spyOn(storage, 'setCollapsedSections').mockRejectedValue(new Error('Full'));
  await show();
  await press();
  expect(isOpen()).toBe(false);
  write.mockRestore();
});

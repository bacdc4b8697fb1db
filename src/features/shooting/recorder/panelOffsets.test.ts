import { keyValueStore } from '@/platform/keyValueStore';
import { panelOffsets } from './panelOffsets';

test('two panels released at the same moment both stay where they are', async () => {
  void panelOffsets.set('lanes', { x: 10.5, y: -3.4 });
  void panelOffsets.set('group', { x: 1, y: 2 });
  expect(await panelOffsets.get('lanes')).toEqual({ x: 11, y: -3 });
  expect(await panelOffsets.get('group')).toEqual({ x: 1, y: 2 });
  expect(await panelOffsets.get('other')).toBeNull();
});

test.each(['{broken', 'null', '[]', '{"lanes":{"x":"1","y":2}}'])(
  'of %s nothing is taken',
  async (stored) => {
    await keyValueStore.setItem('@kestrova:panel_offsets', stored);
    expect(await panelOffsets.get('lanes')).toBeNull();
    await panelOffsets.set('lanes', { x: 1, y: 2 });
    expect(await panelOffsets.get('lanes')).toEqual({ x: 1, y: 2 });
  },
);

import { makeEquipment } from '@/testing/factories';
import { appStore } from './appStore';

test('a click value is a number whatever way the rifle comes in', () => {
  const store = appStore.getState();
  const text = (value: string) => ({ correction_click_mm: value as never });
  store.setEquipment([makeEquipment({ id: 'a', ...text('0.25') })]);
  store.addEquipment(makeEquipment({ id: 'b', ...text('wide') }));
  const values = () => appStore.getState().equipment.map((item) => item.correction_click_mm);
  expect(values()).toEqual([0.25, null]);
  store.updateEquipment('b', text('3.5'));
  expect(values()).toEqual([0.25, 3.5]);
});

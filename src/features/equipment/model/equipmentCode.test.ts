import { makeEquipment } from '@/testing/factories';
import { resolveScannedEquipment } from './equipmentCode';

const equipment = [
  makeEquipment({ id: 'a1', serial_number: ' AN-7 ', barcode: '4006381333931' }),
  makeEquipment({ id: 'b2', serial_number: null, barcode: '4006381333931' }),
  makeEquipment({ id: 'c3', serial_number: '12345', barcode: 'an-7' }),
  makeEquipment({ id: 'd4', serial_number: '12345', barcode: 'Box 4' }),
];

test.each([
  ['ks:eq:a1', { kind: 'equipment', via: 'qr', equipment: equipment[0] }],
  [' KS:EQ:b2 ', { kind: 'equipment', via: 'qr', equipment: equipment[1] }],
  ['ks:eq:A1', { kind: 'unknown_id', equipmentId: 'A1' }],
  ['ks:eq:other', { kind: 'unknown_code', code: 'ks:eq:other' }],
  ['an-7', { kind: 'equipment', via: 'serial', equipment: equipment[0] }],
  [' 12345', { kind: 'choice', matches: [equipment[2], equipment[3]], code: '12345' }],
  ['4006381333931', { kind: 'choice', matches: [equipment[0], equipment[1]] }],
  ['BOX 4', { kind: 'equipment', via: 'barcode', equipment: equipment[3] }],
  ['  ', { kind: 'unknown_code', code: '' }],
])('%j is found', (code, expected) => {
  expect(resolveScannedEquipment(code, equipment)).toMatchObject(expected);
});

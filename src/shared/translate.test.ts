import { i18n } from '@/i18n';
import { loadTexts } from '@/i18n/startI18n';
import {
  translateEquipmentType,
  translateEventType,
  translateGender,
  translateSessionType,
  translateShareType,
  translateShotPosition,
  translateSocialPlatform,
} from './translate';

const german = i18n.getFixedT('de');
beforeAll(() => loadTexts(i18n, 'de'));

test.each([
  ['female', 'Weiblich', translateGender],
  ['website', 'Website', translateSocialPlatform],
  ['rifle', 'Gewehr', translateEquipmentType],
  ['Rifle', 'Rifle', translateEquipmentType],
  ['zeroing', 'Anschießen', translateSessionType],
  ['training_camp', 'Trainingslager', translateEventType],
  ['team', 'Team', translateShareType],
  ['equipment', 'equipment', translateShareType],
  ['', '', translateGender],
  [null, null, translateGender],
  [undefined, undefined, translateGender],
])('%p reads %p', (value, label, translate) => {
  expect(translate(german, value)).toBe(label);
});

test.each([
  [0, 'Shot 0'],
  [1, '1. Schuss'],
  [5, '5. Schuss'],
  [6, 'Shot 6'],
])('shot %d reads %s', (position, label) => {
  expect(translateShotPosition(german, position)).toBe(label);
});

import { type CustomFieldRow, mergeCustomFields, splitCustomFields } from './customFields';
import {
  detailsOf,
  fieldsOf,
  hasRoomForField,
  hasTooManyFields,
  withType,
} from './equipmentFields';
import { choiceOptionLabelKey, templateFieldsForType } from './equipmentTemplates';

test('a stored map is split into the template and the free fields, as texts', () => {
  const stored = { stock_hand: 'left', scope: 'x', trigger_weight_g: 520 };
  expect(splitCustomFields('rifle', stored)).toEqual({
    templateValues: { stock_hand: 'left', trigger_weight_g: '520' },
    extras: [{ key: 'scope', value: 'x' }],
  });
});

test.each<{
  what: string;
  template: Record<string, string>;
  extras: CustomFieldRow[];
  merged: object | null;
}>([
  {
    what: 'names and template values lose their blanks, free values keep them',
    template: { technique: ' skate ', length_cm: '' },
    extras: [
      { key: ' wax ', value: ' blue ' },
      { key: ' ', value: 'lost' },
    ],
    merged: { wax: ' blue ', technique: 'skate' },
  },
  {
    what: 'the template wins over a free field of its name',
    template: { length_cm: '190' },
    extras: [{ key: 'length_cm', value: '185' }],
    merged: { length_cm: '190' },
  },
  {
    what: 'and takes it away when empty',
    template: {},
    extras: [{ key: 'length_cm', value: '185' }],
    merged: null,
  },
  {
    what: 'an odd name stays a name',
    template: {},
    extras: [{ key: '__proto__', value: '1' }],
    merged: JSON.parse('{"__proto__":"1"}'),
  },
])('merging: $what', ({ template, extras, merged }) => {
  expect(JSON.stringify(mergeCustomFields('skis', template, extras))).toBe(JSON.stringify(merged));
});

test('types that are unknown have no template, and values outside a choice no text', () => {
  expect([templateFieldsForType('sled'), templateFieldsForType('constructor')]).toEqual([[], []]);
  const [hand, insert] = templateFieldsForType('rifle') as [never, never];
  expect(choiceOptionLabelKey(hand, 'left')).toBe('equipment.templates.options.left');
  expect([choiceOptionLabelKey(hand, 'both'), choiceOptionLabelKey(insert, 'left')]).toEqual([
    null,
    null,
  ]);
});

const rifle = {
  ...fieldsOf(undefined),
  name: ' Race rifle ',
  clickValue: '4,5',
  serviceInterval: '2 000',
  templateValues: { stock_hand: 'left' },
  extras: [{ key: 'scope', value: 'x' }],
};

test('a change of the type loses nothing, and comes undone', () => {
  const skis = withType(rifle, 'skis');
  expect(skis.extras).toEqual([
    { key: 'scope', value: 'x' },
    { key: 'stock_hand', value: 'left' },
  ]);
  expect(detailsOf(skis)).toMatchObject({
    correction_click_mm: null,
    service_interval_rounds: null,
  });
  expect(withType(skis, 'rifle')).toEqual(rifle);
  expect(detailsOf(rifle)).toMatchObject({
    name: 'Race rifle',
    brand: null,
    correction_click_mm: 4.5,
    service_interval_rounds: 2000,
    custom_fields: { scope: 'x', stock_hand: 'left' },
  });
});

test('a free field that has the name of an empty template field is kept', () => {
  const suit = { ...rifle, type: 'suit' as const, extras: [{ key: 'season', value: '2026' }] };
  expect(detailsOf(suit).custom_fields).toEqual({ season: '2026' });
  expect(withType(suit, 'skis').templateValues).toEqual({ season: '2026' });
});

test.each([
  { filled: 18, blank: 1, hasRoom: true, isTooMuch: false },
  { filled: 19, blank: 0, hasRoom: true, isTooMuch: false },
  { filled: 19, blank: 1, hasRoom: false, isTooMuch: false },
  { filled: 21, blank: 0, hasRoom: false, isTooMuch: true },
])('with $filled fields and $blank without a name: room $hasRoom', (given) => {
  const { filled, blank, hasRoom, isTooMuch } = given;
  const extras = Array.from({ length: filled + blank }, (_, index) => ({
    key: index < filled ? `field ${index}` : '',
    value: '1',
  }));
  const fields = { ...fieldsOf(undefined), extras };
  expect([hasRoomForField(fields), hasTooManyFields(fields)]).toEqual([hasRoom, isTooMuch]);
});

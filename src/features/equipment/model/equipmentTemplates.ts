import type { TextKey } from '@/i18n/textKey';
import type { EquipmentType } from './equipment';

export interface EquipmentTemplateField {
  /** In the item's `custom_fields`. */
  key: string;
  labelKey: TextKey;
  kind: 'choice' | 'text';
  /** Of a choice. */
  options?: readonly (keyof typeof optionLabels)[];
  /** The value is a text all the same. */
  numericKeyboard?: boolean;
  hintKey?: TextKey;
}

const optionLabels = {
  left: 'equipment.templates.options.left',
  right: 'equipment.templates.options.right',
  classic: 'equipment.templates.options.classic',
  skate: 'equipment.templates.options.skate',
} as const satisfies Record<string, TextKey>;

type Rest = Partial<EquipmentTemplateField>;

const text = (key: string, labelKey: TextKey, rest: Rest = {}): EquipmentTemplateField => ({
  key,
  labelKey,
  kind: 'text',
  ...rest,
});

const number = (key: string, labelKey: TextKey, rest: Rest = {}) =>
  text(key, labelKey, { numericKeyboard: true, ...rest });

const length = number('length_cm', 'equipment.templates.lengthCm');
const season = text('season', 'equipment.templates.season');

/** What is noted of an item besides the fields that all have. A key that two types share keeps its value. */
export const EQUIPMENT_TEMPLATES: Record<EquipmentType, readonly EquipmentTemplateField[]> = {
  rifle: [
    text('stock_hand', 'equipment.templates.stockHand', {
      kind: 'choice',
      options: ['left', 'right'],
    }),
    number('front_sight_insert_mm', 'equipment.templates.frontSightInsertMm'),
    text('rear_diopter', 'equipment.templates.rearDiopter'),
    text('sling_length', 'equipment.templates.slingLength'),
    text('butt_plate_position', 'equipment.templates.buttPlatePosition'),
    number('trigger_weight_g', 'equipment.templates.triggerWeightG', {
      hintKey: 'equipment.templates.triggerWeightHint',
    }),
  ],
  skis: [
    text('technique', 'equipment.templates.technique', {
      kind: 'choice',
      options: ['classic', 'skate'],
    }),
    text('quality', 'equipment.templates.quality'),
    length,
    text('binding_model', 'equipment.templates.bindingModel'),
    number('weight_min_kg', 'equipment.templates.weightMinKg'),
    number('weight_max_kg', 'equipment.templates.weightMaxKg'),
    text('flex', 'equipment.templates.flex'),
    text('color', 'equipment.templates.color'),
    season,
  ],
  poles: [length, text('basket_type', 'equipment.templates.basketType')],
  boots: [
    number('size_eu', 'equipment.templates.sizeEu'),
    number('model_year', 'equipment.templates.modelYear'),
  ],
  suit: [text('size', 'equipment.templates.size'), season],
  other: [],
};

/** None for a type that this version doesn't know. */
export function templateFieldsForType(type: string | null): readonly EquipmentTemplateField[] {
  return Object.hasOwn(EQUIPMENT_TEMPLATES, type ?? '')
    ? EQUIPMENT_TEMPLATES[type as EquipmentType]
    : [];
}

/** Null for a value that is shown as it is stored. */
export function choiceOptionLabelKey(field: EquipmentTemplateField, value: string): TextKey | null {
  const option = field.options?.find((each) => each === value);
  return option ? optionLabels[option] : null;
}

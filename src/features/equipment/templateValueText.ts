import type { TFunction } from 'i18next';
import { choiceOptionLabelKey, type EquipmentTemplateField } from './model/equipmentTemplates';

/** A value of a template's field in the user's language; what is no known option, as it is stored. */
export function templateValueText(
  t: TFunction,
  field: EquipmentTemplateField,
  value: string,
): string {
  const labelKey = choiceOptionLabelKey(field, value);
  return labelKey ? t(labelKey) : value;
}

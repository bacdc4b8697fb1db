import type { Equipment } from './equipment';
import { templateFieldsForType } from './equipmentTemplates';

/** On one item, those of its template among them. */
export const CUSTOM_FIELDS_MAX = 20;

/** A field that the user has named. */
export interface CustomFieldRow {
  key: string;
  value: string;
}

export interface CustomFieldInputs {
  /** By the key of the template's field. */
  templateValues: Record<string, string>;
  extras: CustomFieldRow[];
}

/** A stored value as a text; some came as numbers. */
export const customFieldText = (value: unknown) => (value == null ? '' : String(value));

export function splitCustomFields(
  type: string,
  customFields: Equipment['custom_fields'],
): CustomFieldInputs {
  const keys = new Set(templateFieldsForType(type).map(({ key }) => key));
  const templateValues: Record<string, string> = {};
  const extras: CustomFieldRow[] = [];
  for (const [key, stored] of Object.entries(customFields ?? {})) {
    const value = customFieldText(stored);
    if (keys.has(key)) templateValues[key] = value;
    else extras.push({ key, value });
  }
  return { templateValues, extras };
}

/** The other way: the map to store, or null when it would be empty. The template's values win. */
export function mergeCustomFields(
  type: string,
  templateValues: Readonly<Record<string, string>>,
  extras: readonly CustomFieldRow[],
): Record<string, string> | null {
  const merged = new Map<string, string>();
  for (const { key, value } of extras) if (key.trim()) merged.set(key.trim(), value);
  for (const { key } of templateFieldsForType(type)) {
    const value = (templateValues[key] ?? '').trim();
    if (value) merged.set(key, value);
    else merged.delete(key);
  }
  return merged.size > 0 ? Object.fromEntries(merged) : null;
}

/** A free field with the name of an empty template field is that field: merging would drop its value. */
export function withNamesakesSettled(type: string, inputs: CustomFieldInputs): CustomFieldInputs {
  const templateValues = { ...inputs.templateValues };
  const isEmpty = new Set(
    templateFieldsForType(type).flatMap(({ key }) => (templateValues[key]?.trim() ? [] : key)),
  );
  const extras = inputs.extras.filter(({ key, value }) => {
    if (!isEmpty.has(key.trim())) return true;
    templateValues[key.trim()] = value;
    return false;
  });
  return { templateValues, extras };
}

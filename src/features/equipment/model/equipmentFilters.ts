import { compareTexts } from '@/shared/compareTexts';
import { customFieldText } from './customFields';
import type { Equipment, EquipmentType } from './equipment';
import { type EquipmentTemplateField, templateFieldsForType } from './equipmentTemplates';

/** The lower bound first. */
export const WEIGHT_RANGE_KEYS = ['weight_min_kg', 'weight_max_kg'] as const;

const MAX_OPTIONS = 60;

/** By the key of a template's field: the values of which an item has to have one. */
export type CustomFieldFilters = Readonly<Record<string, readonly string[]>>;

export interface CustomFieldFacet {
  field: EquipmentTemplateField;
  options: readonly string[];
}

const textIn = ({ custom_fields }: Equipment, key: string) =>
  customFieldText(custom_fields?.[key]).trim();

/** What the items of a type can be told apart by: a text that all share is no choice. */
export function customFieldFacets(
  type: EquipmentType | null,
  items: readonly Equipment[],
): CustomFieldFacet[] {
  const ofType = items.filter((item) => item.type === type);
  return templateFieldsForType(type).flatMap((field) => {
    if ((WEIGHT_RANGE_KEYS as readonly string[]).includes(field.key)) return [];
    if (field.kind === 'choice') return [{ field, options: [...(field.options ?? [])] }];
    const values = new Set(ofType.map((item) => textIn(item, field.key)));
    values.delete('');
    if (values.size < 2) return [];
    return [{ field, options: [...values].sort(compareTexts).slice(0, MAX_OPTIONS) }];
  });
}

export function matchesCustomField(item: Equipment, key: string, value: string): boolean {
  return textIn(item, key) === value;
}

/** One of the chosen values in each field that has some. */
export function applyCustomFieldFilters(
  items: readonly Equipment[],
  filters: CustomFieldFilters,
): readonly Equipment[] {
  const active = Object.entries(filters).filter(([, values]) => values.length > 0);
  if (active.length === 0) return items;
  return items.filter((item) =>
    active.every(([key, values]) => values.some((value) => matchesCustomField(item, key, value))),
  );
}

/** Null takes all values of the field away. */
export function toggleCustomFieldFilter(
  filters: CustomFieldFilters,
  key: string,
  value: string | null,
): CustomFieldFilters {
  const before = filters[key] ?? [];
  const others = before.filter((other) => other !== value);
  const values = value === null || others.length < before.length ? others : [...before, value];
  if (value !== null && values.length > 0) return { ...filters, [key]: values };
  const { [key]: _, ...rest } = filters;
  return rest;
}

export function activeFilterCount(filters: {
  athleteId: string | null;
  customFilters: CustomFieldFilters;
  weight: number | null;
}): number {
  const { athleteId, customFilters, weight } = filters;
  const fields = Object.values(customFilters).filter((values) => values.length > 0);
  return Number(athleteId !== null) + fields.length + Number(weight !== null);
}

/** A skier's weight or one of its bounds: "72,5", without a sign. */
export function parseCustomNumber(value: unknown): number | null {
  const text = customFieldText(value).replace(/\s/g, '').replace(',', '.');
  return /^\d+(\.\d+)?$/.test(text) ? Number(text) : null;
}

/** Null for an item that doesn't say whom it carries. */
export function weightRangeFits({ custom_fields }: Equipment, weight: number): boolean | null {
  const [lightest, heaviest] = WEIGHT_RANGE_KEYS.map((key) =>
    parseCustomNumber(custom_fields?.[key]),
  ) as [number | null, number | null];
  if (lightest === null || heaviest === null || lightest > heaviest) return null;
  return lightest <= weight && weight <= heaviest;
}

export function hasWeightRange(type: EquipmentType | null): boolean {
  const keys = templateFieldsForType(type).map(({ key }) => key);
  return WEIGHT_RANGE_KEYS.every((key) => keys.includes(key));
}

export function applyWeightFilter(items: readonly Equipment[], weight: number) {
  const fits = items.map((item) => weightRangeFits(item, weight));
  return {
    items: items.filter((_, index) => fits[index]),
    hiddenWithoutRange: fits.filter((fit) => fit === null).length,
  };
}

import { numberForField } from '@/shared/formatNumber';
import {
  CUSTOM_FIELDS_MAX,
  type CustomFieldInputs,
  mergeCustomFields,
  splitCustomFields,
  withNamesakesSettled,
} from './customFields';
import type { Equipment, EquipmentType } from './equipment';
import {
  type InputParseResult,
  parseCorrectionClickInput,
  parseServiceIntervalInput,
} from './equipmentNumbers';

/** What the form of an item holds: texts as they were typed. */
export interface EquipmentFields extends CustomFieldInputs {
  type: EquipmentType;
  name: string;
  brand: string;
  model: string;
  serial_number: string;
  barcode: string;
  description: string;
  /** Both are kept while another type hides them. */
  clickValue: string;
  serviceInterval: string;
  /** Who gets a new item at once. */
  athleteId: string | null;
}

export function fieldsOf(item: Equipment | undefined): EquipmentFields {
  const type = item?.type ?? 'rifle';
  return {
    type,
    name: item?.name ?? '',
    brand: item?.brand ?? '',
    model: item?.model ?? '',
    serial_number: item?.serial_number ?? '',
    barcode: item?.barcode ?? '',
    description: item?.description ?? '',
    clickValue: numberForField(item?.correction_click_mm),
    serviceInterval: String(item?.service_interval_rounds ?? ''),
    athleteId: null,
    ...splitCustomFields(type, item?.custom_fields),
  };
}

export function detailsOf(fields: EquipmentFields) {
  const isRifle = fields.type === 'rifle';
  return {
    type: fields.type,
    name: fields.name.trim(),
    brand: textOf(fields.brand),
    model: textOf(fields.model),
    serial_number: textOf(fields.serial_number),
    barcode: textOf(fields.barcode),
    description: textOf(fields.description),
    correction_click_mm: isRifle ? numberOf(parseCorrectionClickInput(fields.clickValue)) : null,
    service_interval_rounds: isRifle
      ? numberOf(parseServiceIntervalInput(fields.serviceInterval))
      : null,
    custom_fields: customFieldsOf(fields),
  };
}

const textOf = (typed: string) => typed.trim() || null;
const numberOf = (result: InputParseResult) => (result.ok ? result.value : null);

function customFieldsOf(fields: EquipmentFields): Record<string, string> | null {
  const { templateValues, extras } = withNamesakesSettled(fields.type, fields);
  return mergeCustomFields(fields.type, templateValues, extras);
}

/** What only the former type has a field for goes on as a free one, and comes back with the type. */
export function withType(fields: EquipmentFields, type: EquipmentType): EquipmentFields {
  if (type === fields.type) return fields;
  return { ...fields, type, ...splitCustomFields(type, customFieldsOf(fields)) };
}

export const hasTooManyFields = (fields: EquipmentFields) =>
  Object.keys(customFieldsOf(fields) ?? {}).length > CUSTOM_FIELDS_MAX;

/** Those without a name yet will need room, too. */
export function hasRoomForField(fields: EquipmentFields): boolean {
  const unnamed = fields.extras.filter(({ key }) => !key.trim()).length;
  return Object.keys(customFieldsOf(fields) ?? {}).length + unnamed < CUSTOM_FIELDS_MAX;
}

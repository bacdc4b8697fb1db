import type { RecordKind } from './recordKinds';

/** The field with those that only make sense together with it, in either state of the record. */
export function fieldsWith(
  field: string,
  kind: Pick<RecordKind, 'inseparable'> | undefined,
  states: readonly Record<string, unknown>[],
): readonly string[] {
  const bond = kind?.inseparable?.find(({ fields }) => fields.includes(field));
  const isBound = bond && (!bond.by || states.some((state) => state[bond.by!]));
  return isBound ? bond.fields : [field];
}

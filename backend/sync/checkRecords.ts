import type { RecordType } from '@/shared/recordKinds';
import { Refusal, type Texts } from '../http/refusal';
import { invalidInput, missing, wrongValue } from '../http/validation';
import type { ChangeSet } from './changeSet';
import { contentsOf } from './contents';
import { wrongFields } from './fieldChecks';
import { recordFields } from './recordFields';
import { type Item, recordKinds } from './recordKinds';

/**
 * Refuses a request with records that another device could not show. Devices set a refused record aside
 * whole: whatever lies in the database already can come back.
 */
export function checkRecords(
  changes: ReadonlyMap<string, readonly Item[]>,
  records: ChangeSet,
): void {
  const errors: Record<string, Texts[]> = {};
  for (const { list, type } of recordKinds) {
    for (const [index, item] of (changes.get(list) ?? []).entries()) {
      const contents = contentsOf(item);
      const stored = records.find(type, item.id)?.data;
      for (const field of wrongFields(recordFields[type as RecordType], contents, stored)) {
        // A delete brings no fields, or an edit that was made before it.
        if (item.deleted && !(field in contents)) continue;
        const isMissing = contents[field] == null;
        errors[`changes.${list}.${index}.${field}`] = [isMissing ? missing : wrongValue];
      }
    }
  }
  if (Object.keys(errors).length > 0) throw new Refusal(422, invalidInput, { errors });
}

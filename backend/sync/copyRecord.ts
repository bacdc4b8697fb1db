import { randomUUID } from 'node:crypto';
import { limitSent } from '../http/limitSent';
import { rootScope } from './access';
import { rulesOf } from './kinds/rulesOf';
import { limitOwned } from './limitOwned';
import { copyWithNewIds } from './nestedRows';
import type { Push } from './push';
import type { RecordKind } from './recordKinds';
import type { StoredRecord } from './records';
import { shownTo } from './shownContents';

/** Where the user keeps both: the others' version, under an id of its own. */
export async function copyRecord(
  push: Push,
  kind: RecordKind,
  stored: StoredRecord,
): Promise<void> {
  const id = randomUUID();
  const data = copyWithNewIds(dataToCopy(push, stored), { [stored.id]: id });
  await limitSent(push.transaction, push.session.userId, JSON.stringify(data).length);
  const copies = new Map([[kind.list, [{ id }]]]);
  await limitOwned(push.transaction, stored.owner_id, copies, push.records);
  const scope =
    stored.scope === rootScope(kind.type, stored.id) ? rootScope(kind.type, id) : stored.scope;
  const copy = push.records.put({ ...stored, id, scope, data });
  await rulesOf(kind).follow?.(push, copy, undefined);
}

/** What the user sees of it. No athlete is connected with the copy: nothing would hide her weight from its owner. */
function dataToCopy(push: Push, stored: StoredRecord): StoredRecord['data'] {
  const data = shownTo(push.access, stored, stored.data);
  const isPersons = stored.type === 'athlete' && push.access.level('athlete', stored.id) !== 'own';
  return isPersons ? { ...data, weight: null } : data;
}

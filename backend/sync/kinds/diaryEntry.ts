import { isTrusted, reasonScope } from '../access';
import { placementOf } from '../placement';
import { kindOfType } from '../recordKinds';
import { refusalFor } from '../rights';
import { takeIn } from '../takeIn';
import type { KindRules, PushContext } from './kindRules';

const kind = kindOfType.get('diary_entry')!;

export const diaryEntry: KindRules = {
  /** An athlete has one check-in a day. What others may not read stays apart. */
  async takeTwinIn(push, item, former = {}) {
    const { records, access, session } = push;
    if (item.entry_type !== 'daily_check_in' || records.isTaken(item.id, session.userId)) return;
    const place = placementOf(kind, item, session.userId, []);
    const alike = await records.alike({ ...place, type: kind.type, id: item.id }, [
      'athlete_id',
      'lookup',
    ]);
    const first = alike.find(
      (other) => other.scope === place.scope && !refusalFor(kind, access, other, other),
    );
    if (!first) return;
    // Nobody typed them, unless they were edited.
    for (const field of ['title', 'entry_time']) {
      if (!(field in former)) item[field] = first.data[field];
    }
    await moveComments(push, first.id, item.id);
    return takeIn(push, first, item.id);
  },

  /** Its editor makes it private to somebody else. */
  comesLast({ records, session }, { id, visibility }) {
    const stored = records.find('diary_entry', id);
    return visibility === 'private' && stored !== undefined && stored.owner_id !== session.userId;
  },

  /** Others may narrow what she told her coaches, but not tell it to her team. */
  restoreFields({ access, session }, item, stored) {
    const isOthers = stored !== undefined && stored.owner_id !== session.userId;
    if (!isOthers || isTrusted(access.level('athlete', stored.athlete_id))) return;
    if (item.visibility === 'team') item.visibility = stored.data.visibility;
  },

  /** Copies that a device sends along: their own rows decide. */
  fillData(_push, data, _item, stored) {
    data.activities = stored?.data.activities;
    // Whatever a device that has missed something sends: what somebody has written in never counts as made by a log again.
    if (stored) data.is_made_by_log = null;
  },

  async follow(push, saved, before) {
    const { records, access } = push;
    if (before && before.day !== saved.day) await records.moveDay(saved);
    const { continues_id: lostId } = saved.data;
    if (before || typeof lostId !== 'string') return;
    if (!records.find('diary_entry', lostId)) await records.load([lostId]);
    const lost = records.find('diary_entry', lostId);
    if (!lost?.deleted_at || lost.athlete_id !== saved.athlete_id) return;
    // Whoever else could name it would read what was said between others.
    const isAthlete = access.scopes.has(reasonScope(saved.athlete_id!));
    const hasReadIt = isAthlete && access.scopes.has(lost.scope);
    if (lost.owner_id === saved.owner_id || hasReadIt) await moveComments(push, lostId, saved.id);
  },
};

async function moveComments({ transaction }: PushContext, from: string, to: string): Promise<void> {
  for (const table of ['diary_comments', 'diary_comment_notices'] as const) {
    await transaction
      .updateTable(table)
      .set({ entry_id: to })
      .where('entry_id', '=', from)
      .execute();
  }
}

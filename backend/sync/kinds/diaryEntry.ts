import { placementOf } from '../placement';
import { kindOfType } from '../recordKinds';
import { refusalFor } from '../rights';
import { takeIn } from '../takeIn';
import type { KindRules } from './kindRules';

const kind = kindOfType.get('diary_entry')!;

export const diaryEntry: KindRules = {
  /** An athlete has one check-in a day. What others may not read stays apart. */
  async takeTwinIn(push, item, former = {}) {
    const { transaction, records, access, session } = push;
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
    for (const table of ['diary_comments', 'diary_comment_notices'] as const) {
      await transaction
        .updateTable(table)
        .set({ entry_id: item.id })
        .where('entry_id', '=', first.id)
        .execute();
    }
    return takeIn(push, first, item.id);
  },

  /** Its editor makes it private to somebody else. */
  comesLast({ records, session }, { id, visibility }) {
    const stored = records.find('diary_entry', id);
    return visibility === 'private' && stored !== undefined && stored.owner_id !== session.userId;
  },

  /** Copies that a device sends along: their own rows decide. */
  fillData(_push, data, _item, stored) {
    data.activities = stored?.data.activities;
  },

  async follow({ records }, saved, before) {
    if (before && before.day !== saved.day) await records.moveDay(saved);
  },
};

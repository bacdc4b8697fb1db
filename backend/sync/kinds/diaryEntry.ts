import type { KindRules } from './kindRules';

export const diaryEntry: KindRules = {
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

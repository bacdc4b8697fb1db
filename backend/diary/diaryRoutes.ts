import { z } from 'zod';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';
import { readAsUser } from '../sync/readAsUser';
import { readEntries } from './readEntries';
import { saveEntry, sentChanges, sentEntry } from './saveEntry';

const day = z.iso.date().optional();
const name = z.string().max(100).optional();

const filters = z.object({
  athlete_id: name,
  start_date: day,
  end_date: day,
  entry_type: name,
  activity_type: name,
});

const notShared: Texts = {
  en: 'You can’t see the diary of this athlete.',
  cs: 'Deník tohoto sportovce nevidíte.',
  de: 'Sie können das Tagebuch dieses Athleten nicht sehen.',
  pl: 'Nie widzisz dziennika tego zawodnika.',
  fr: 'Vous ne pouvez pas voir le journal de cet athlète.',
};

export function addDiary(api: Api, database: Database): void {
  api.get('/diary-entries', { schema: { querystring: filters } }, async (request) => {
    const { userId } = await requireSession(database, request);
    const { athlete_id, start_date: from, end_date: to } = request.query;
    const entries = await readAsUser(database, userId, async (sight) => {
      if (athlete_id && !sight.access.level('athlete', athlete_id)) {
        throw new Refusal(403, notShared);
      }
      return readEntries(sight, { athleteIds: athlete_id ? [athlete_id] : undefined, from, to });
    });
    return { data: entries.filter((entry) => isWanted(entry, request.query)) };
  });

  api.post('/diary-entries', { schema: { body: sentEntry } }, async (request) => ({
    data: await changeAsUser(database, request, (turn) => saveEntry(turn, request.body, true)),
  }));

  api.put('/diary-entries/:id', { schema: { body: sentChanges } }, async (request) => {
    const { id } = request.params as { id: string };
    const changes = { ...request.body, id };
    return {
      data: await changeAsUser(database, request, (turn) => saveEntry(turn, changes, false)),
    };
  });
}

function isWanted(
  entry: DiaryEntry,
  { entry_type, activity_type }: z.output<typeof filters>,
): boolean {
  return (
    (!entry_type || entry.entry_type === entry_type) &&
    (!activity_type || hasActivity(entry, activity_type))
  );
}

/** What the entry itself says counts only when it has no activities. */
function hasActivity({ activity_type, activities }: DiaryEntry, type: string): boolean {
  return activities?.length
    ? activities.some((activity) => activity.activity_type === type)
    : activity_type === type;
}

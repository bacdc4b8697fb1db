import { randomUUID } from 'node:crypto';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DiaryTemplate, DiaryTemplateActivity } from '@/features/diary/model/diaryTemplate';
import {
  type DatedTemplateDay,
  splitTemplateDays,
  templateEnd,
} from '@/features/diary/model/templateDays';
import type { Language } from '@/i18n/languages';
import { writeNumber } from '@/shared/writeNumber';
import { limitSent } from '../http/limitSent';
import { notFound, Refusal } from '../http/refusal';
import { repeatedMs } from '../http/repeatedRequests';
import type { Turn } from '../sync/changeAsUser';
import { loadAccess } from '../sync/loadAccess';
import { Push } from '../sync/push';
import { readChanges } from '../sync/readChanges';
import { readRecords } from '../sync/readRecords';
import { notAllowed } from '../sync/rights';
import { diaryTexts, nameOf } from './diaryTexts';

interface Target {
  athlete_id: string;
  start_date: string;
}

/** Makes entries of the template's days where the diary is free, and assigns the template to the athlete. */
export async function applyTemplate(
  turn: Turn,
  template: DiaryTemplate,
  { athlete_id, start_date }: Target,
  language: Language,
): Promise<{ created: number; skipped: number }> {
  const { transaction, clock, session } = turn;
  const access = await loadAccess(transaction, session.userId);
  if (!access.level('athlete', athlete_id)) throw new Refusal(404, notFound);
  if (!access.canEdit('athlete', athlete_id)) throw new Refusal(403, notAllowed);
  const diary = await readRecords<DiaryEntry>(
    { transaction, access },
    {
      type: 'diary_entry',
      athleteIds: [athlete_id],
      from: start_date,
      to: templateEnd(template, start_date),
    },
  );
  const { created, skipped } = splitTemplateDays(template, start_date, diary);
  await createEntries(
    turn,
    created.map(({ date, day }) => ({
      id: randomUUID(),
      athlete_id,
      entry_date: date,
      entry_type: day.entry_type,
      visibility: 'coach',
      title: template.name,
      goals: day.goals,
      content: contentOf(day, language),
      template_entry_id: day.id,
    })),
  );
  await transaction
    .insertInto('diary_template_assignments')
    .values({
      id: randomUUID(),
      template_id: template.id,
      user_id: template.user_id,
      athlete_id,
      start_date,
    })
    .onConflict((conflict) =>
      conflict.columns(['template_id', 'athlete_id']).doUpdateSet({ start_date }),
    )
    .execute();

  const since = new Date(Date.parse(clock.time) - repeatedMs).toISOString();
  /** Made just now by the same request, whose answer was lost. */
  const isRepeated = ({ date, day }: DatedTemplateDay) =>
    diary.some(
      (entry) =>
        entry.template_entry_id === day.id &&
        entry.entry_date === date &&
        entry.user_id === session.userId &&
        entry.created_at! > since,
    );
  const repeated = skipped.filter(isRepeated).length;
  return { created: created.length + repeated, skipped: skipped.length - repeated };
}

async function createEntries(turn: Turn, entries: readonly object[]): Promise<void> {
  if (entries.length === 0) return;
  await limitSent(turn.transaction, turn.session.userId, JSON.stringify(entries).length);
  const { lists } = readChanges({ diary_entries: entries });
  const request = { requestId: randomUUID(), lastSyncedAt: null, changes: lists };
  const push = await Push.begin(turn, request);
  await push.applyChanges();
  if (push.conflicts.length > 0) throw new Refusal(403, notAllowed);
  await push.save();
}

/** What is planned stands in words: as records, activities would count before anybody trains. */
function contentOf({ notes, activities }: DatedTemplateDay['day'], language: Language) {
  const lines = [notes, ...activities.map((each) => inWords(each, language))];
  return lines.filter(Boolean).join('\n') || null;
}

function inWords(activity: DiaryTemplateActivity, language: Language): string {
  const { activityTypes, minutesShort, intensityShort } = diaryTexts[language];
  const { duration_minutes, distance_km, intensity, notes } = activity;
  const number = (value: number) => writeNumber(value, language);
  return [
    nameOf(activityTypes, activity.activity_type),
    duration_minutes && `${number(duration_minutes)} ${minutesShort}`,
    distance_km && `${number(distance_km)} km`,
    intensity && `${intensityShort} ${intensity}`,
    notes,
  ]
    .filter(Boolean)
    .join(' · ');
}

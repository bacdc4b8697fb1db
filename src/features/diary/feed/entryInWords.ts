import type { TFunction } from 'i18next';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { entryName } from '../entryName';
import { feelingsInWords } from '../feelingsInWords';
import type { DiaryEntry } from '../model/diaryEntry';
import { figureTexts } from './figureTexts';

/** All that its row shows, for those who can't see it. */
export function entryInWords(t: TFunction, entry: DiaryEntry): string {
  const { entry_type, mood, energy_level, entry_time, content } = entry;
  const isCheckIn = entry_type === 'daily_check_in';
  const { done, aimed } = figureTexts(t, entry);
  return [
    entryName(t, entry),
    formatTimeOfDay(entry_time),
    ...feelingsInWords(t, isCheckIn ? entry : { mood, energy_level }),
    ...(isCheckIn ? [] : [...done, ...aimed, content]),
  ]
    .filter(Boolean)
    .join(', ');
}

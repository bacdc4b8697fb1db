import type { DiaryEntry } from './diaryEntry';
import { isUntouched } from './templateDays';

/** A training or a race; what a template only planned is none yet. */
export const isSession = (entry: DiaryEntry): boolean =>
  (entry.entry_type === 'training' || entry.entry_type === 'race') && !isUntouched(entry);

import type { TFunction } from 'i18next';
import { formatDateShort } from '@/shared/dateFormat';
import type { DiaryEntry } from './model/diaryEntry';

/** What tells an entry from the others: "Training 12 Mar, Long run". */
export function entryName(t: TFunction, { entry_type, entry_date, title }: DiaryEntry): string {
  const type = t(`diary.entryTypes.${entry_type}`, { defaultValue: entry_type });
  const day = `${type} ${formatDateShort(entry_date)}`;
  return title ? `${day}, ${title}` : day;
}

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { type DialogButton, showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import { getDayOfWeekName } from '@/shared/weeks';
import { useToast } from '@/ui/components/ToastProvider';
import { haptics } from '@/ui/haptics';
import type { DiaryEntry } from '../model/diaryEntry';
import { copyEntryData, getLastSameDayEntry, getYesterdayEntry } from '../model/earlierEntries';
import { withCopy } from '../model/entryFields';
import type { DiaryEntryForm } from './useDiaryEntryForm';
import type { useFormSections } from './useFormSections';

/** Filling a new entry from an earlier one. */
export function useEntryCopies(
  { athleteId, entryId, sourceEntryId }: ScreenRoutes['DiaryEntryForm'],
  form: DiaryEntryForm,
  sections: ReturnType<typeof useFormSections>,
) {
  const { t } = useTranslation();
  const { showToast } = useToast();
  const [isPicking, setIsPicking] = useState(false);
  const { entry_date: day } = form.fields;
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const isNew = entryId === undefined;

  const fill = (source: DiaryEntry) => {
    // The rows decide about an entry's activities: the copies that it carries may be older.
    const activities = useStore.getState().getActivitiesForEntry(source.id);
    const copy = copyEntryData({ ...source, activities }, day);
    form.change(withCopy(form.fields, copy, form.isDirty));
    if (copy.activities.length > 0) sections.open('activities');
  };
  const take = (source: DiaryEntry) => {
    haptics.light();
    fill(source);
    showToast('success', t('diary.entryCopied'));
  };

  const source = useStore((state) => rowsBy(state.diaryEntries, 'id', sourceEntryId)[0]);
  const isFilled = useRef(false);
  const fillOnce = useEffectEvent((from: DiaryEntry) => {
    if (isFilled.current) return;
    isFilled.current = true;
    fill(from);
  });
  useEffect(() => {
    if (isNew && form.isReady && source) fillOnce(source);
  }, [isNew, form.isReady, source]);

  const offer = () => {
    const choice = (text: string, from: DiaryEntry | null): DialogButton[] =>
      from ? [{ text, onPress: () => take(from) }] : [];
    const dayName = t(`diary.weekDays.${getDayOfWeekName(day)}`);
    showDialog({
      title: t('diary.copyFrom'),
      buttons: [
        ...choice(t('diary.copyFromYesterday'), getYesterdayEntry(athleteId, entries)),
        ...choice(
          t('diary.copyFromLastWeek', { dayName }),
          getLastSameDayEntry(athleteId, entries, day),
        ),
        { text: t('diary.browseAllEntries'), onPress: () => setIsPicking(true) },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  };
  return {
    areThere: isNew && entries.some(({ entry_date }) => entry_date !== day),
    offer,
    take,
    isPicking,
    stopPicking: () => setIsPicking(false),
  };
}

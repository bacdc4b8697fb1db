import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { hasReaders } from '@/features/athletes/hasReaders';
import type { WellnessValues } from '@/features/diary/model/dailyWellness';
import { presentTimeOn } from '@/features/diary/model/presentTimeOn';
import { savedOnDevice } from '@/features/diary/savedOnDevice';
import { saveEntry } from '@/features/diary/saveEntry';
import { toDateString } from '@/shared/days';
import { useToast } from '@/ui/components/ToastProvider';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import type { DailySleep } from '../model/dailySleep';
import {
  changesOf,
  checkInOf,
  keepsNightsFromReaders,
  ownAnswers,
  shownWellness,
  withoutMeasured,
} from './checkIn';

interface Options {
  athleteId: string;
  day: string;
  /** Of that day, as far as the user may see it. */
  night: DailySleep | undefined;
  onClose: () => void;
}

/** How an athlete felt on a day, as it goes into the diary. */
export function useCheckIn({ athleteId, day, night, onClose }: Options) {
  const { t } = useTranslation();
  const { showToast } = useToast();
  // After midnight the new hour would stand beside the old day.
  const [openedAt] = useState(() => presentTimeOn(day));
  const checkInId = useStore((state) => checkInOf(state.diaryEntries, athleteId, day)?.id);
  const visibility = useStore(
    (state) =>
      checkInOf(state.diaryEntries, athleteId, day)?.visibility ?? usualVisibility(state.user),
  );
  const form = useRecordForm({
    collection: 'diaryEntries',
    id: checkInId,
    fieldsOf: (checkIn) => {
      const records = useStore.getState();
      // Nor is the form filled in with what they would not be told.
      const isKept =
        hasReaders(records, athleteId) && keepsNightsFromReaders(records, athleteId, checkIn);
      return shownWellness(checkIn, isKept ? undefined : night);
    },
    valuesOf: (fields: WellnessValues) => ({
      ...{ athlete_id: athleteId, entry_date: day, entry_type: 'daily_check_in' as const },
      ...fields,
    }),
    canEdit: () => athletePermissionsIn(useStore.getState(), athleteId).canEdit,
    save: async ({ id, userId, shown, changes }, fields) => {
      const { diaryEntries, user } = useStore.getState();
      const other = shown ? undefined : checkInOf(diaryEntries, athleteId, day);
      const entry = shown ?? other;
      const told = keepsNightsFromReaders(useStore.getState(), athleteId, entry)
        ? withoutMeasured(fields, form.fieldsBefore, shown, night)
        : fields;
      const savedOn = await saveEntry(
        entry
          ? {
              ...{ id: entry.id, userId, shown: entry },
              changes: changesOf(other ? ownAnswers(told, form.fieldsBefore, other) : told, entry),
            }
          : {
              ...{ id, userId },
              changes: {
                entry_time: openedAt,
                title: t('diary.dailyCheckIn'),
                visibility: usualVisibility(user),
                shooting_session_ids: [],
                ...(changes as Required<typeof changes>),
                ...told,
              },
            },
      );
      if (savedOn === 'device') showToast('info', savedOnDevice());
    },
    onClose,
  });
  return { ...form, visibility };
}

/** Whoever opens it before midnight answers for that day. */
export const useDayOfOpening = (date: string | undefined) =>
  useState(() => date ?? toDateString(new Date()))[0];

import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import { generateId } from '@/shared/ids';
import { haptics } from '@/ui/haptics';
import { useDraft } from '@/ui/hooks/useDraft';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import type { DiaryActivity } from '../model/diaryActivity';
import type { EntryType } from '../model/diaryEntry';
import { presentTimeOn } from '../model/presentTimeOn';
import { saveEntry } from '../saveEntry';

interface QuickEntry {
  entryType: EntryType;
  notes: string;
  mood: number | null;
  energyLevel: number | null;
  activities: DiaryActivity[];
}

const emptyQuickEntry: QuickEntry = {
  entryType: 'training',
  notes: '',
  mood: null,
  energyLevel: null,
  activities: [],
};

/** A new entry of the day. Whoever leaves without saving it finds it again. */
export function useQuickLog(athleteId: string, day: string) {
  const navigation = useNavigation();
  // The same for each attempt to save it, also after the phone has closed the app.
  const [id, setId] = useState(generateId);
  const [entry, setEntry] = useState(emptyQuickEntry);
  // After midnight the new hour would stand beside the old day.
  const [time] = useState(() => presentTimeOn(day));
  const { isBusy: isSaving, run } = useOneAtATime();
  const change = (changes: Partial<QuickEntry>) => setEntry({ ...entry, ...changes });
  const draft = useDraft({
    place: { form: 'quick', athleteId, date: day },
    content:
      JSON.stringify(entry) === JSON.stringify(emptyQuickEntry) ? null : { ...entry, entryId: id },
    restore: ({ entryId = id, ...found }) => {
      setId(entryId);
      setEntry({ ...emptyQuickEntry, ...found });
    },
  });

  const save = async () => {
    const { user } = useStore.getState();
    if (!user) return;
    haptics.medium();
    await run('[DiaryQuickEntry] Save failed:', 'common.saveFailed', async () => {
      await saveEntry({
        id,
        userId: user.id,
        changes: {
          athlete_id: athleteId,
          entry_date: day,
          entry_time: time,
          entry_type: entry.entryType,
          content: entry.notes || null,
          visibility: usualVisibility(user),
          mood: entry.mood,
          energy_level: entry.energyLevel,
          shooting_session_ids: [],
        },
        activities: entry.activities,
      });
      await draft.discard();
      navigation.goBack();
    });
  };
  return { entry, change, isSaving, save };
}

import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { toTimeString } from '@/app/shared/days';
import { generateId } from '@/app/shared/ids';
import { useStore } from '@/data/store/useStore';
import { sameSession } from '@/server/auth/sameSession';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { saveEntry } from '../saveEntry';
import {
  emptyQuickEntry,
  loadDraft,
  type QuickEntry,
  removeDraft,
  storeDraft,
} from './quickEntryDraft';

const DRAFT_DELAY_MS = 2000;

/** A new entry of the day. Whoever leaves without saving it finds it again. */
export function useQuickLog(athleteId: string, day: string) {
  const navigation = useNavigation();
  // The same for each attempt to save it.
  const [id] = useState(generateId);
  const [isSignedIn] = useState(sameSession);
  const [entry, setEntry] = useState(emptyQuickEntry);
  const { isBusy: isSaving, run } = useOneAtATime();
  /** What the draft lacks. */
  const unsaved = useRef<QuickEntry | null>(null);

  const change = (changes: Partial<QuickEntry>) => {
    const changed = { ...entry, ...changes };
    unsaved.current = changed;
    setEntry(changed);
  };
  const keepDraft = useEffectEvent(() => {
    const left = unsaved.current;
    unsaved.current = null;
    // The next user must not find it.
    if (left && isSignedIn()) void storeDraft(athleteId, day, left);
  });
  useEffect(() => {
    void loadDraft(athleteId, day).then((draft) => {
      if (draft) setEntry((shown) => (shown === emptyQuickEntry ? draft : shown));
    });
    return () => keepDraft();
  }, [athleteId, day]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change begins the wait anew
  useEffect(() => {
    const timer = setTimeout(() => keepDraft(), DRAFT_DELAY_MS);
    return () => clearTimeout(timer);
  }, [entry]);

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
          entry_time: toTimeString(new Date()),
          entry_type: entry.entryType,
          content: entry.notes || null,
          visibility: user.diary_default_visibility || 'coach',
          mood: entry.mood,
          energy_level: entry.energyLevel,
          shooting_session_ids: [],
        },
        activities: entry.activities,
      });
      unsaved.current = null;
      await removeDraft(athleteId);
      navigation.goBack();
    });
  };
  return { entry, change, isSaving, save };
}

import { useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { toTimeString } from '@/app/shared/days';
import { showDialog } from '@/app/shared/dialogs';
import { generateId } from '@/app/shared/ids';
import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import { sameSession } from '@/server/auth/sameSession';
import { whySaveFailed } from '@/server/whySaveFailed';
import { haptics } from '@/ui/haptics';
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
  const { t } = useTranslation();
  const navigation = useNavigation();
  // The same for each attempt to save it.
  const [id] = useState(generateId);
  const [isSignedIn] = useState(sameSession);
  const [entry, setEntry] = useState(emptyQuickEntry);
  const [isSaving, setIsSaving] = useState(false);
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
    setIsSaving(true);
    try {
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
    } catch (error) {
      logger.error('[DiaryQuickEntry] Save failed:', error);
      showDialog({ title: t('common.error'), message: whySaveFailed(error) });
      setIsSaving(false);
    }
  };
  return { entry, change, isSaving, save };
}

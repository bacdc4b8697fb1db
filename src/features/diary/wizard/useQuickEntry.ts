import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useEditableAthletes } from '@/features/athletes/useEditableAthletes';
import type { SavedOn } from '@/server/serverFirst';
import { tellFailure } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import { useToast } from '@/ui/components/ToastProvider';
import { haptics } from '@/ui/haptics';
import type { DiaryEntry } from '../model/diaryEntry';
import { forAnotherAthlete, resultOfCard, startCardEntry } from '../model/quickCardEntry';
import { savedOnDevice } from '../savedOnDevice';
import { useResultSaving } from './useResultSaving';

export interface QuickEntryProps {
  /** Without it the user chooses among those whose diary they may write. */
  athleteId?: string;
  openForm: (entry: ScreenRoutes['DiaryEntryForm']) => void;
  onEntryCreated?: (entry: DiaryEntry) => void;
}

export type QuickEntryForm = ReturnType<typeof useQuickEntry>;

export function useQuickEntry({ athleteId: given, openForm, onEntryCreated }: QuickEntryProps) {
  const { t } = useTranslation();
  const { showToast } = useToast();
  const prefersForm = useStore((state) => state.user?.diary_default_form === 'full');
  const athletes = useEditableAthletes();
  const [chosen, setChosen] = useState<string>();
  const [entry, setEntry] = useState(startCardEntry);
  const [isOpen, setIsOpen] = useState(false);
  const [isWizardOpen, setIsWizardOpen] = useState(false);
  const { isSaving, save: saveResult } = useResultSaving();
  const athleteId = given ?? chosen ?? (athletes.length === 1 ? athletes[0]!.id : undefined);

  const refuse = (message: string) => {
    haptics.warning();
    tellFailure(message);
  };
  const withAthlete = (go: (id: string) => void) =>
    athleteId ? go(athleteId) : refuse(t('diary.quickEntry.selectAthlete'));
  const openFullForm = (date?: string) =>
    withAthlete((id) => {
      haptics.medium();
      setIsWizardOpen(false);
      openForm({ athleteId: id, date });
    });

  const tellSaved = (entryId: string, savedOn: SavedOn) => {
    setIsWizardOpen(false);
    if (savedOn === 'server') showToast('success', t('diary.quickEntry.activitySaved'));
    else showToast('info', savedOnDevice());
    const [created] = rowsBy(useStore.getState().diaryEntries, 'id', entryId);
    if (created) onEntryCreated?.(created);
  };
  const save = async () => {
    if (!athleteId || !entry.activity.activityType) {
      return refuse(t('diary.quickEntry.selectAthleteAndType'));
    }
    const result = resultOfCard(entry);
    if (!result) return refuse(t('diary.quickEntry.durationOrDistanceRequired'));
    const savedOn = await saveResult(result, athleteId);
    if (!savedOn) return;
    setEntry(startCardEntry());
    setIsOpen(false);
    tellSaved(entry.entryId, savedOn);
  };
  return {
    athletes: given ? [] : athletes,
    athleteId,
    chooseAthlete: (id: string) => {
      if (id !== athleteId) setEntry(forAnotherAthlete);
      setChosen(id);
    },
    entry,
    setEntry,
    isOpen,
    toggle: () => {
      if (!isOpen && prefersForm) return openFullForm();
      haptics.light();
      setIsOpen(!isOpen);
    },
    isWizardOpen,
    openWizard: () => withAthlete(() => setIsWizardOpen(true)),
    closeWizard: () => setIsWizardOpen(false),
    openFullForm,
    tellSaved,
    save,
    isSaving,
  };
}

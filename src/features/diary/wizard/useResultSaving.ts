import type { SavedOn } from '@/server/serverFirst';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import type { DiaryWizardResult } from '../model/wizardResult';
import { saveWizardResult } from './saveWizardResult';

/** `save` gives null when it failed, which the user has been told. */
export function useResultSaving() {
  const { isBusy, run } = useOneAtATime();
  const save = async (result: DiaryWizardResult, athleteId: string) => {
    let savedOn = null as SavedOn | null;
    haptics.medium();
    await run('[QuickEntryCard] Error saving entry:', 'common.saveFailed', async () => {
      savedOn = await saveWizardResult(result, athleteId);
      haptics.success();
    });
    return savedOn;
  };
  return { isSaving: isBusy, save };
}

import { useRef, useState } from 'react';
import type { DiaryWizardResult } from '../model/wizardResult';
import { saveWizardResult } from './saveWizardResult';

/** One save at a time: two quick taps see the same button. */
export function useResultSaving() {
  const hasBegun = useRef(false);
  const [isSaving, setIsSaving] = useState(false);
  const save = async (result: DiaryWizardResult, athleteId: string) => {
    if (hasBegun.current) return null;
    hasBegun.current = true;
    setIsSaving(true);
    const savedOn = await saveWizardResult(result, athleteId);
    hasBegun.current = false;
    setIsSaving(false);
    return savedOn;
  };
  return { isSaving, save };
}

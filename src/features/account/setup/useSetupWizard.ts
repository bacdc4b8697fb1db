import { useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { logger } from '@/shared/logger';
import { keepUser } from '../keepUser';
import { SETUP_STEP_CONFIG, type SetupStepConfig, stepsAfter } from './setupSteps';

/** Where the user stands in the set-up, and the ways on. */
export function useSetupWizard(onDismiss: () => void) {
  const user = useStore((state) => state.user);
  const athletes = useStore((state) => state.athletes);
  const [step, setStep] = useState(() => stepsAfter()[0]);
  const [isWorking, setIsWorking] = useState(false);
  const [isSkipping, setIsSkipping] = useState(false);
  const visible = SETUP_STEP_CONFIG.filter(({ shouldShow }) => shouldShow(user, athletes));

  // Settled elsewhere: a synchronisation may have brought the athletes.
  if (step && !isWorking && !isSkipping && !visible.includes(step)) setStep(stepsAfter(step)[0]);

  const hasEnded = !step;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the set-up ends once
  useEffect(() => {
    if (!hasEnded) return;
    logger.info('[SetupWizardScreen] No steps to show, dismissing');
    void reportCompletion();
    onDismiss();
  }, [hasEnded]);

  const skip = async (skipped: SetupStepConfig[]) => {
    const last = skipped.at(-1);
    const { isOnline } = useStore.getState();
    setIsSkipping(true);
    for (const { id } of isOnline ? skipped : []) await reportSkip(id);
    const [next] = stepsAfter(last);
    // Skipped to its end, the set-up is over without being complete.
    if (!next) return onDismiss();
    setStep(next);
    setIsSkipping(false);
  };

  return {
    step,
    visible,
    isSkipping,
    /** The step on the screen is at work. It stays there, whatever its work changes. */
    isWorking,
    setIsWorking,
    complete: () => setStep(stepsAfter(step)[0]),
    skip: () => step && skip([step]),
    skipAll: () => step && skip([step, ...stepsAfter(step)]),
  };
}

async function reportSkip(id: SetupStepConfig['id']): Promise<void> {
  try {
    const { user } = await apiClient.skipSetupStep(id);
    if (user) await keepUser(user);
  } catch (error) {
    logger.error('[SetupWizardScreen] Failed to skip step:', error);
  }
}

/** Nobody waits for it. */
async function reportCompletion(): Promise<void> {
  if (!useStore.getState().isOnline) return;
  try {
    const { user } = await apiClient.completeSetup();
    if (user) await keepUser(user);
  } catch (error) {
    logger.error('[SetupWizardScreen] Failed to complete setup:', error);
  }
}

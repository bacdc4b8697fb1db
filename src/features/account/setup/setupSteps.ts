import type { ComponentType } from 'react';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { SetupStep, User } from '../model/user';
import { CreateAthleteStep } from './CreateAthleteStep';
import { CycleConsentStep } from './CycleConsentStep';
import { HealthConsentStep } from './HealthConsentStep';

export interface SetupStepProps {
  /** Tells the wizard that the step is at work, which keeps it on the screen. */
  isBusy: boolean;
  setIsBusy: (isBusy: boolean) => void;
  onComplete: () => void;
  onSkip: () => void;
}

export interface SetupStepConfig {
  id: SetupStep;
  component: ComponentType<SetupStepProps>;
  shouldShow: (user: User | null, athletes: readonly Athlete[]) => boolean;
}

const hasSkipped = (user: User | null, step: SetupStep) =>
  user?.setup_skipped_steps?.includes(step) ?? false;

/** In the order of the wizard. */
export const SETUP_STEP_CONFIG: SetupStepConfig[] = [
  {
    id: 'create_athlete',
    component: CreateAthleteStep,
    shouldShow: (user, athletes) =>
      !hasSkipped(user, 'create_athlete') && athletes.every((athlete) => athlete.is_guest),
  },
  {
    id: 'health_consent',
    component: HealthConsentStep,
    shouldShow: (user) =>
      !hasSkipped(user, 'health_consent') &&
      Boolean(user?.my_athlete_id) &&
      !useStore.getState().hasHealthConsent(),
  },
  {
    id: 'cycle_consent',
    component: CycleConsentStep,
    shouldShow: (user, athletes) =>
      !hasSkipped(user, 'cycle_consent') &&
      athletes.some(({ id, gender }) => id === user?.my_athlete_id && gender === 'female') &&
      !useStore.getState().hasCycleConsent(),
  },
];

/** What the user has still to go through after this step, or in all. */
export function stepsAfter(step?: SetupStepConfig): SetupStepConfig[] {
  const { user, athletes } = useStore.getState();
  const start = step ? SETUP_STEP_CONFIG.indexOf(step) + 1 : 0;
  return SETUP_STEP_CONFIG.slice(start).filter(({ shouldShow }) => shouldShow(user, athletes));
}

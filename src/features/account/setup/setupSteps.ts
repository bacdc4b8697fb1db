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

export const SETUP_STEPS = {
  CREATE_ATHLETE: 'create_athlete',
  HEALTH_CONSENT: 'health_consent',
  CYCLE_CONSENT: 'cycle_consent',
} as const satisfies Record<string, SetupStep>;

const hasSkipped = (user: User | null, step: SetupStep) =>
  user?.setup_skipped_steps?.includes(step) ?? false;

/** In the order of the wizard. */
export const SETUP_STEP_CONFIG: SetupStepConfig[] = [
  {
    id: SETUP_STEPS.CREATE_ATHLETE,
    component: CreateAthleteStep,
    shouldShow: (user, athletes) =>
      !hasSkipped(user, SETUP_STEPS.CREATE_ATHLETE) &&
      athletes.every((athlete) => athlete.is_guest),
  },
  {
    id: SETUP_STEPS.HEALTH_CONSENT,
    component: HealthConsentStep,
    shouldShow: (user) =>
      !hasSkipped(user, SETUP_STEPS.HEALTH_CONSENT) &&
      Boolean(user?.my_athlete_id) &&
      !useStore.getState().hasHealthConsent(),
  },
  {
    id: SETUP_STEPS.CYCLE_CONSENT,
    component: CycleConsentStep,
    shouldShow: (user, athletes) =>
      !hasSkipped(user, SETUP_STEPS.CYCLE_CONSENT) &&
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

import type { PlanType } from './trainingPlan';

interface BuiltInTemplate {
  id: string;
  name: string;
  description: string;
  type: PlanType;
  /** They are empty: the coach fills them. */
  duration_weeks: number;
}

/** What a new plan can begin as. Their texts become the plan's own, so they are the same in every language. */
export const builtInTemplates: readonly BuiltInTemplate[] = [
  {
    id: 'builtin-4-week-preseason',
    name: '4-Week Pre-Season Prep',
    description: 'Build your aerobic base and shooting fundamentals before competition season.',
    type: 'preparation',
    duration_weeks: 4,
  },
  {
    id: 'builtin-8-week-competition',
    name: '8-Week Competition Prep',
    description: 'Structured training block for peak performance during the competition phase.',
    type: 'competition',
    duration_weeks: 8,
  },
  {
    id: 'builtin-recovery-week',
    name: 'Recovery Week',
    description: 'Active recovery week to restore energy and prevent overtraining.',
    type: 'taper',
    duration_weeks: 1,
  },
  {
    id: 'builtin-transition-block',
    name: '2-Week Transition Block',
    description: 'Bridge between training phases with gradual intensity adjustment.',
    type: 'transition',
    duration_weeks: 2,
  },
];

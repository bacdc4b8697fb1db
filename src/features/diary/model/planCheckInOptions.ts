import type { PlanCheckIn } from './wizardResult';

/** In the order in which they are offered. */
export const PLAN_CHECKIN_OPTIONS = [
  { status: 'completed', labelKey: 'diary.wizard.planCheckIn.done', color: '#4CAF50' },
  { status: 'partial', labelKey: 'diary.wizard.planCheckIn.partial', color: '#FFC107' },
  { status: 'skipped', labelKey: 'diary.wizard.planCheckIn.skipped', color: '#F44336' },
] as const satisfies { status: PlanCheckIn['status']; labelKey: string; color: string }[];

/** For a planned session about which the user said nothing. */
export const DEFAULT_PLAN_CHECKIN: PlanCheckIn['status'] = 'completed';

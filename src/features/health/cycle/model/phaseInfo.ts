import { ovulationDay } from '@/features/health/model/cycleAnalysis';
import { CYCLE_PHASE_COLORS } from '@/features/health/model/cyclePhaseOverlays';
import type { CyclePhase } from '@/features/health/model/femaleCycle';
import { i18n } from '@/i18n';

export interface PhaseInfo {
  phase: CyclePhase;
  name: string;
  color: string;
  /** From 1. */
  daysInPhase: number;
  /** A short cycle may leave no room for a phase. */
  totalPhaseDays: number;
  description: string;
  recommendations: string[];
}

const OVULATION_DAYS = 3;

/** In the language of the moment. */
export function getPhaseInfo(
  phase: CyclePhase,
  cycleDay: number,
  cycleLength = 28,
  periodLength = 5,
): PhaseInfo {
  const ovulation = ovulationDay(cycleLength);
  const [before, totalPhaseDays] = {
    menstrual: [0, periodLength],
    follicular: [periodLength, ovulation - periodLength - 1],
    ovulation: [ovulation - 1, OVULATION_DAYS],
    luteal: [ovulation + OVULATION_DAYS - 1, cycleLength - ovulation - OVULATION_DAYS + 1],
  }[phase] as [number, number];
  const { t } = i18n;
  return {
    phase,
    name: t(`cycle.phases.${phase}.name`),
    color: CYCLE_PHASE_COLORS[phase],
    daysInPhase: Math.max(1, cycleDay - before),
    totalPhaseDays,
    description: t(`cycle.phases.${phase}.description`),
    recommendations: ([1, 2, 3] as const).map((number) =>
      t(`cycle.phases.${phase}.recommendation${number}`),
    ),
  };
}

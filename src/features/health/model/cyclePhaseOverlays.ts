import { dayAfter } from '@/shared/days';
import { calculateStatistics, ovulationDay } from './cycleAnalysis';
import type { CyclePhase, CycleStatistics, FemaleCycle } from './femaleCycle';

export const CYCLE_PHASE_COLORS: Record<CyclePhase, string> = {
  menstrual: '#E53935',
  follicular: '#43A047',
  ovulation: '#FB8C00',
  luteal: '#8E24AA',
};

/** The same at an opacity of 0.15, to tint a chart with. */
export const CYCLE_PHASE_OVERLAY_COLORS: Record<CyclePhase, string> = {
  menstrual: 'rgba(229, 57, 53, 0.15)',
  follicular: 'rgba(67, 160, 71, 0.15)',
  ovulation: 'rgba(251, 140, 0, 0.15)',
  luteal: 'rgba(142, 36, 170, 0.15)',
};

/** Up to the beginning of its last day, on which the next one begins. */
export interface CyclePhaseOverlay {
  startDate: string;
  endDate: string;
  phase: CyclePhase;
  color: string;
}

/**
 * The phases from the first to the last day. Around the recorded cycles others follow each other, as
 * long as the athlete's are on average.
 */
export function generatePhaseOverlays(
  cycles: readonly FemaleCycle[],
  from: string,
  to: string,
  statistics: CycleStatistics = calculateStatistics(cycles),
): CyclePhaseOverlay[] {
  const average = {
    length: statistics.average_cycle_length,
    period: statistics.average_period_length,
  };
  const spans = [...cycles]
    .sort((a, b) => a.start_date.localeCompare(b.start_date))
    .map(({ start_date, cycle_length, period_length }) => ({
      start: start_date,
      length: cycle_length ?? average.length,
      period: period_length ?? average.period,
    }));
  const [first, last] = [spans[0], spans.at(-1)];
  if (!first || !last) return [];
  for (let next = first.start; next > from; ) {
    next = dayAfter(next, -average.length);
    spans.push({ start: next, ...average });
  }
  for (let next = dayAfter(last.start, last.length); next < to; ) {
    spans.push({ start: next, ...average });
    next = dayAfter(next, average.length);
  }
  return spans
    .flatMap(phasesOf)
    .map((band) => ({
      ...band,
      startDate: band.startDate > from ? band.startDate : from,
      endDate: band.endDate < to ? band.endDate : to,
    }))
    .filter(({ startDate, endDate }) => startDate <= endDate)
    .sort((a, b) => a.startDate.localeCompare(b.startDate));
}

function phasesOf(cycle: { start: string; length: number; period: number }): CyclePhaseOverlay[] {
  const { start, length, period } = cycle;
  const ovulation = ovulationDay(length);
  const bounds = {
    menstrual: [0, period],
    follicular: [period, ovulation - 1],
    ovulation: [ovulation - 1, ovulation + 2],
    luteal: [ovulation + 2, length],
  } as const;
  return (Object.keys(bounds) as CyclePhase[]).flatMap((phase) => {
    const [begin, end] = bounds[phase];
    // A short cycle may have no room for a phase.
    if (begin > end) return [];
    const [startDate, endDate] = [dayAfter(start, begin), dayAfter(start, end)];
    return { startDate, endDate, phase, color: CYCLE_PHASE_OVERLAY_COLORS[phase] };
  });
}

import {
  type Finding,
  type ShootingInsight,
  toInsights,
} from '@/features/shooting/model/stats/shootingInsight';
import { mean } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import type { CadenceFigures } from './cadence';
import type { PaceRange } from './paceRange';
import type { PositionTiming } from './positionTiming';
import type { StanceRhythm } from './rhythm';
import type { TimingProgress } from './timingProgress';

interface TimingFigures {
  rhythmByStance: readonly StanceRhythm[];
  cadence: CadenceFigures | null;
  positionTiming: readonly PositionTiming[];
  optimalPace: PaceRange | null;
  progress: TimingProgress | null;
}

const whole = (value: number) => String(rounded(value));
const seconds = (milliseconds: number) => (rounded(milliseconds / 100) / 10).toFixed(1);

export function generateTimingInsights(figures: TimingFigures): ShootingInsight[] {
  const findings = [
    ...figures.rhythmByStance.flatMap(aboutRhythm),
    ...aboutCadence(figures.cadence),
    ...aboutFifthShot(figures.positionTiming),
    ...aboutPace(figures.optimalPace),
    ...aboutProgress(figures.progress),
  ];
  return toInsights(findings, 'timing');
}

function aboutRhythm({ stance, n, rhythm }: StanceRhythm): Finding[] {
  if (rhythm?.rhythmLevel === 'excellent') {
    const params = { stance, n, score: whole(rhythm.rhythmScore) };
    return [
      {
        titleKey: 'shootingTiming.insights.excellentRhythm',
        type: 'strength',
        severity: 'low',
        params,
      },
    ];
  }
  if (rhythm?.rhythmLevel === 'inconsistent') {
    const params = { stance, n, cv: whole(rhythm.coefficientOfVariation) };
    return [
      {
        titleKey: 'shootingTiming.insights.inconsistentRhythm',
        type: 'weakness',
        severity: 'medium',
        params,
      },
    ];
  }
  return [];
}

function aboutCadence(cadence: CadenceFigures | null): Finding[] {
  if (cadence?.sessionTrend !== 'accelerating') return [];
  const params = { change: whole(Math.abs(cadence.avgPaceChange)) };
  return [{ titleKey: 'shootingTiming.insights.rushing', type: 'tip', severity: 'low', params }];
}

function aboutFifthShot(positions: readonly PositionTiming[]): Finding[] {
  const fifth = positions.find(({ position }) => position === 5);
  const before = mean(
    positions.flatMap(({ position, avgMs }) =>
      position >= 2 && position <= 4 && avgMs > 0 ? avgMs : [],
    ),
  );
  if (!fifth || fifth.avgMs === 0 || before === 0) return [];
  const faster = before - fifth.avgMs;
  if (faster <= 200 || fifth.accuracyAtPosition >= 70) return [];
  const params = { faster: whole(faster), accuracy: whole(fifth.accuracyAtPosition) };
  return [
    {
      titleKey: 'shootingTiming.insights.fifthShotRushing',
      type: 'weakness',
      severity: 'high',
      params,
    },
  ];
}

function aboutPace(pace: PaceRange | null): Finding[] {
  if (!pace || pace.confidence === 'low') return [];
  const diff = pace.accuracyInRange - pace.accuracyOutsideRange;
  if (diff <= 10) return [];
  const params = { min: seconds(pace.minMs), max: seconds(pace.maxMs), diff: whole(diff) };
  return [
    {
      titleKey: 'shootingTiming.insights.optimalPaceFound',
      type: 'tip',
      severity: 'medium',
      params,
    },
  ];
}

function aboutProgress(progress: TimingProgress | null): Finding[] {
  if (!progress) return [];
  const findings: Finding[] = [];
  if (progress.firstShotChange > 500) {
    const params = { slower: whole(progress.firstShotChange) };
    findings.push({
      titleKey: 'shootingTiming.insights.firstShotSlower',
      type: 'trend',
      severity: 'low',
      params,
    });
  }
  // Splits alone can make a trend, while these texts tell of the rhythm.
  const change = rounded(progress.consistencyChange);
  if (progress.trend === 'improving' && change >= 1) {
    const params = { consistency: String(change) };
    findings.push({
      titleKey: 'shootingTiming.insights.timingImproving',
      type: 'trend',
      severity: 'low',
      params,
    });
  }
  if (progress.trend === 'declining' && change < 0) {
    findings.push({
      titleKey: 'shootingTiming.insights.timingDeclining',
      type: 'trend',
      severity: 'medium',
    });
  }
  return findings;
}

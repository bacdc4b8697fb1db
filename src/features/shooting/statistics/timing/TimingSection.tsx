import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing } from '@/ui/theme/tokens';
import type { ShootingSession } from '../../model/shootingSession';
import type { Shot } from '../../model/shot';
import {
  analyzeShootingTiming,
  MIN_TIMED_SHOTS,
  type ShootingTimingAnalysis,
} from '../../model/stats/timing/analyzeShootingTiming';
import { TimingProgressCard } from './TimingProgressCard';

interface Props {
  /** One athlete's, oldest first. */
  sessions: readonly ShootingSession[];
  /** Theirs, without removed ones. */
  shots: readonly Shot[];
}

/** Nothing until enough shots were timed. */
export function TimingSection({ sessions, shots }: Props) {
  const { t } = useTranslation();
  const analysis = useMemo(() => analyzeShootingTiming(sessions, shots), [sessions, shots]);
  if (analysis.totalWithSplits < MIN_TIMED_SHOTS) return null;
  return (
    <CollapsibleSection
      sectionId="shootingStats.timing"
      title={t('shootingTiming.shootingTimingAnalysis')}
      defaultCollapsed
    >
      <TimingProgressCard analysis={analysis} />
      <LeftOut {...analysis} />
    </CollapsibleSection>
  );
}

function LeftOut({ excludedIntervals, excludedMounts }: ShootingTimingAnalysis) {
  const { t } = useTranslation();
  const styles = useStyles();
  const counts = [
    excludedIntervals > 0 && t('stats.excludedIntervals', { count: excludedIntervals }),
    excludedMounts > 0 && t('stats.excludedMounts', { count: excludedMounts }),
  ].filter(Boolean);
  if (counts.length === 0) return null;
  return (
    <>
      <Text style={[styles.note, styles.counts]}>{counts.join(' · ')}</Text>
      <Text style={[styles.note, styles.reason]}>{t('stats.excludedIntervalsWhy')}</Text>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    note: { fontSize: 12, lineHeight: 17, color: colors.textSecondary },
    counts: { marginTop: spacing.lg },
    reason: { fontStyle: 'italic' },
  }),
);

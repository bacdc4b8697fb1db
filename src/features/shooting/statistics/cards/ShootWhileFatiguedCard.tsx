import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { rowsBy } from '@/data/rows';
import { dailyTssOf } from '@/features/trainingload/dailyTssOf';
import { rounded } from '@/shared/rounded';
import { AccuracyBar } from '@/ui/charts/AccuracyBar';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { computeShootWhileFatigued, FORM_BANDS } from '../../model/stats/shootWhileFatigued';
import { useAthleteShootings } from '../useAthleteShootings';
import { CardBody, Note } from './CardBody';

/** Fewer are no pattern. */
const MIN_SESSIONS = 4;

const looks = {
  fresh: { label: 'stats.formFresh', color: 'success' },
  neutral: { label: 'stats.formNeutral', color: 'textSecondary' },
  fatigued: { label: 'stats.formFatigued', color: 'warning' },
} as const;

/** How an athlete shoots fresh and tired, by as much of the diary as the user may see. */
export function ShootWhileFatiguedCard({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { points, bands, freshMinusFatigued } = useFatigueAnalysis(athleteId);
  if (points.length < MIN_SESSIONS) {
    return <Note>{t('stats.shootWhileFatiguedEmpty')}</Note>;
  }
  return (
    <CardBody>
      <Note>{t('stats.shootWhileFatiguedDesc')}</Note>
      {freshMinusFatigued !== null && (
        <Text style={styles.insight}>
          {t('stats.shootWhileFatiguedInsight', {
            fresh: rounded(bands.fresh.accuracy!),
            fatigued: rounded(bands.fatigued.accuracy!),
          })}
        </Text>
      )}
      {FORM_BANDS.map((band) => (
        <AccuracyBar
          key={band}
          label={t(looks[band].label)}
          percent={bands[band].accuracy}
          color={colors[looks[band].color]}
        />
      ))}
      <Note>{t('stats.shootWhileFatiguedNote', { count: points.length })}</Note>
    </CardBody>
  );
}

function useFatigueAnalysis(athleteId: string) {
  const shootings = useAthleteShootings(athleteId);
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const entries = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const activities = useSeenState((state) => state.diaryActivities);
  const dailyTss = useMemo(
    () => dailyTssOf(athlete, entries, activities),
    [athlete, entries, activities],
  );
  return useMemo(
    () =>
      computeShootWhileFatigued(
        dailyTss,
        shootings.map(({ session }) => session),
        shootings.flatMap(({ shots }) => shots),
      ),
    [dailyTss, shootings],
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    insight: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

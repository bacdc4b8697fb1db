import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type { StatsDateRange } from '@/features/trainingload/model/statsPeriod';
import { formatDateShort, formatDayMonthDigits } from '@/shared/dateFormat';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { StatsCard } from '@/ui/components/StatsCard';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../../model/diaryEntry';
import { linkedSessions, sumOfDays, totalsByDay } from './linkedSessions';

interface Props {
  athleteId: string;
  entries: readonly DiaryEntry[];
  range: StatsDateRange;
}

const stances = ['prone', 'standing'] as const;
const DAY_WIDTH = 50;
/** The scale reaches so many hits at least. */
const MIN_TOP = 5;

/** How well the sessions were shot that the period's entries name; nothing without one. */
export function LinkedAccuracy({ athleteId, entries, range }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId));
  const shots = useSeenState((state) => state.shots);
  const linked = useMemo(
    () => linkedSessions(entries, range, filterLiveSessions(sessions)),
    [entries, range, sessions],
  );
  const days = useMemo(
    () =>
      totalsByDay(linked, (id) =>
        rowsBy(shots, 'shooting_session_id', id).filter((each) => !each.deleted_at),
      ),
    [linked, shots],
  );
  if (linked.length === 0) return null;
  const total = sumOfDays(days);
  const shot = stances.filter((stance) => total[stance].shots > 0);
  const stanceColors = { prone: colors.info, standing: colors.warning };
  const top = Math.max(
    MIN_TOP,
    ...days.flatMap(({ totals }) => stances.map((s) => totals[s].hits)),
  );
  return (
    <StatsCard
      title={`${t('diary.stats.linkedSessionsAccuracy')} (${linked.length})`}
      icon={<ChartIcon size={20} color={colors.textAccent} />}
    >
      {days.length === 0 ? (
        <Text style={styles.note}>{t('diary.stats.noShotDataLinked')}</Text>
      ) : (
        <>
          <View style={styles.rates}>
            {shot.map((stance) => {
              const { hits, shots } = total[stance];
              return (
                <View key={stance} style={styles.rate}>
                  <View style={[styles.dot, { backgroundColor: stanceColors[stance] }]} />
                  <Text style={styles.stance}>{t(`shooting.${stance}`)}</Text>
                  <Text style={styles.percent}>{formatPercent(rounded((100 * hits) / shots))}</Text>
                  <Text style={styles.note}>{`(${hits}/${shots})`}</Text>
                </View>
              );
            })}
          </View>
          <ChartFrame
            label={t('diary.stats.linkedSessionsAccuracy')}
            height={isTablet ? 140 : 100}
            count={days.length}
            hasColumns
            minPointWidth={DAY_WIDTH}
            bottom={0}
            top={top}
            ticks={[top, 0, rounded(top / 2)].map((value) => ({ value, text: String(value) }))}
            valuesAt={(index) => {
              const { date, totals } = days[index]!;
              return {
                title: formatDateShort(date),
                rows: shot
                  .filter((stance) => totals[stance].shots > 0)
                  .map((stance) => ({
                    color: stanceColors[stance],
                    label: t(`shooting.${stance}`),
                    text: `${totals[stance].hits}/${totals[stance].shots}`,
                  })),
              };
            }}
            pointTexts={days.map(({ date }) => formatDayMonthDigits(date))}
          >
            {(plot) =>
              shot.map((stance) => (
                <ChartDots
                  key={stance}
                  plot={plot}
                  values={days.map(({ totals }) =>
                    totals[stance].shots > 0 ? totals[stance].hits : null,
                  )}
                  color={stanceColors[stance]}
                />
              ))
            }
          </ChartFrame>
          <ChartLegend
            items={stances.map((stance) => ({
              color: stanceColors[stance],
              text: `${t(`shooting.${stance}`)} ${t('diary.stats.hits')}`,
            }))}
          />
        </>
      )}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    rates: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg, rowGap: spacing.xs },
    rate: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 10, height: 10, borderRadius: borderRadius.full },
    stance: { ...typography.caption, color: colors.text },
    percent: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
    note: { fontSize: 12, color: colors.textSecondary },
  }),
);

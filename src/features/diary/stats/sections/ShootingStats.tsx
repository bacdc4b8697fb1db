import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import type { StatsDateRange } from '@/features/trainingload/model/statsPeriod';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { Figures } from '@/ui/components/Figures';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeIcon } from '../../icons/ActivityTypeIcon';
import { activityTypeColors } from '../../icons/typeColors';
import { useRecordedShootingStats } from '../useRecordedShootingStats';
import { ShotsPerDay } from './ShotsPerDay';

interface Props {
  athleteId: string;
  range: StatsDateRange;
  stats: PeriodStats;
}

/** What the recorder counted beside what the athlete did; nothing without either. */
export function ShootingStats({ athleteId, range, stats }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { stats: recorded, stale } = useRecordedShootingStats(athleteId, range.start, range.end);
  const { liveFiringSessions, dryFiringSessions, liveShots, dryShots, shootingData } = stats;
  const hasRecorded = recorded !== null && recorded.total_sessions > 0;
  if (liveFiringSessions + dryFiringSessions === 0 && !hasRecorded) return null;
  const countOrNone = (count: number) => (count > 0 ? formatNumber(count) : '-');
  return (
    <StatsCard
      title={t('diary.stats.shootingStats')}
      icon={<ActivityTypeIcon type="shooting" color={activityTypeColors.shooting} />}
    >
      {hasRecorded && (
        <View style={styles.block}>
          <Text style={styles.title}>{t('diary.stats.recordedShooting')}</Text>
          <Figures
            figures={[
              {
                value: formatNumber(recorded.total_sessions),
                label: t('diary.stats.sessions', { count: recorded.total_sessions }),
              },
              { value: formatNumber(recorded.total_shots), label: t('diary.stats.totalShots') },
              { value: formatPercent(recorded.hit_percentage), label: t('diary.stats.accuracy') },
            ]}
          />
          <Text style={styles.note}>
            {t(stale ? 'diary.stats.recordedShootingOffline' : 'diary.stats.recordedShootingNote')}
          </Text>
        </View>
      )}
      <View style={styles.block}>
        <Text style={styles.title}>{t('diary.stats.selfReportedShots')}</Text>
        <Figures
          figures={[
            {
              value: formatNumber(liveFiringSessions),
              label: t('diary.stats.sessions', { count: liveFiringSessions }),
            },
            { value: countOrNone(liveShots), label: t('diary.stats.totalShots') },
            {
              value: countOrNone(rounded(liveShots / Math.max(liveFiringSessions, 1))),
              label: t('diary.stats.perSession'),
            },
          ]}
        />
        {dryFiringSessions > 0 && (
          <Text style={styles.note}>
            {[
              t('common.labelled', {
                label: t('diary.dryFiring'),
                value: `${dryFiringSessions} ${t('diary.stats.sessionsCount', { count: dryFiringSessions })}`,
              }),
              dryShots > 0 && `${formatNumber(dryShots)} ${t('diary.shots', { count: dryShots })}`,
            ]
              .filter(Boolean)
              .join(' • ')}
          </Text>
        )}
      </View>
      {shootingData.length > 0 && <ShotsPerDay shootings={shootingData} />}
      {shootingData.length === 0 && !hasRecorded && (
        <Text style={styles.note}>{t('diary.stats.noShotsRecorded')}</Text>
      )}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.sm },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    note: { fontSize: 12, lineHeight: 17, color: colors.textSecondary },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { PaceRecordGroup } from '@/features/trainingload/model/paceRecords';
import { formatDate } from '@/shared/dateFormat';
import { formatEffortTime, formatPace } from '@/shared/durations';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { FigureRow } from './FigureRow';

/** The fastest kilometres by type, ever and lately. */
export function PaceRecords({ groups }: { groups: PaceRecordGroup[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const perKm = (seconds: number) => formatPace(seconds) + t('diary.stats.perKm');
  return (
    <View style={styles.block}>
      <Text role="heading" aria-level={3} style={styles.title}>
        {t('diary.stats.paceRecords')}
      </Text>
      <Text style={styles.note}>{t('diary.stats.paceRecordsProvenance')}</Text>
      {groups.map(({ activityType, entries }) => (
        <View key={activityType} style={styles.block}>
          <Text role="heading" aria-level={4} style={styles.type}>
            {t(`diary.activityTypes.${activityType}`, { defaultValue: activityType })}
          </Text>
          {entries.map(({ distanceKm, allTime, recent }) => (
            <FigureRow
              key={distanceKm}
              name={
                distanceKm === 1
                  ? t('diary.stats.fastestKm')
                  : t('diary.stats.bestDistance', { km: distanceKm })
              }
              detail={formatDate(allTime.date)}
              figures={[
                {
                  value: perKm(allTime.paceSecondsPerKm),
                  notes: [
                    distanceKm > 1 && formatEffortTime(allTime.durationSeconds),
                    recent
                      ? t('diary.stats.paceLast90', { pace: perKm(recent.paceSecondsPerKm) })
                      : t('diary.stats.paceNoneLast90'),
                  ],
                },
              ]}
            />
          ))}
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.sm },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    note: { fontSize: 12, lineHeight: 17, color: colors.textSecondary },
    type: { ...typography.label, marginTop: spacing.xs, color: colors.textSecondary },
  }),
);

import IconBike from '@tabler/icons-react-native/IconBike';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconMountain from '@tabler/icons-react-native/IconMountain';
import IconRun from '@tabler/icons-react-native/IconRun';
import IconStopwatch from '@tabler/icons-react-native/IconStopwatch';
import IconTrophy from '@tabler/icons-react-native/IconTrophy';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { RecordActivity, StatsRecords } from '@/features/trainingload/model/statsRecords';
import { formatDate, formatDateShort, toDateString } from '@/shared/dateFormat';
import { formatDuration, formatPace } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, successFill, typography } from '@/ui/theme/tokens';
import { readNumber } from '../../model/sumNumbers';
import { formatStatsDistance } from '../figures';
import { FigureRow, FigureRows } from './FigureRow';
import { PaceRecords } from './PaceRecords';

const kilometres = ({ distance_km }: RecordActivity) =>
  `${formatStatsDistance(readNumber(distance_km))} km`;

const bests = [
  { key: 'longestRun', Icon: IconRun, write: kilometres },
  { key: 'longestCycling', Icon: IconBike, write: kilometres },
  {
    key: 'biggestClimb',
    Icon: IconMountain,
    write: ({ elevation_gain_m }) => `${formatNumber(rounded(readNumber(elevation_gain_m)))} m`,
  },
  {
    key: 'longestSession',
    Icon: IconStopwatch,
    write: ({ duration_minutes }) => formatDuration(readNumber(duration_minutes)),
  },
  { key: 'hardestSession', Icon: IconFlame, write: ({ intensity }) => `RPE ${intensity}` },
] as const satisfies {
  key: keyof StatsRecords;
  Icon: typeof IconRun;
  write: (activity: RecordActivity) => string;
}[];

/** A record may be years old. */
function dayOf({ date }: RecordActivity): string {
  const isThisYear = date.slice(0, 4) === toDateString(new Date()).slice(0, 4);
  return isThisYear ? formatDateShort(date) : formatDate(date);
}

/** The athlete's records over all the diary; nothing without any. */
export function PersonalBests({ records }: { records: StatsRecords }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { pace, gradeAdjusted } = records;
  const held = bests.filter(({ key }) => records[key]);
  if (held.length === 0 && pace.length === 0) return null;
  return (
    <StatsCard
      title={t('diary.stats.personalBests')}
      icon={<IconTrophy size={20} color={colors.warning} />}
    >
      <FigureRows>
        {held.map(({ key, Icon, write }) => {
          const record = records[key]!;
          return (
            <FigureRow
              key={key}
              badge={<Icon size={18} color={colors.textSecondary} />}
              name={t(`diary.stats.${key}`)}
              detail={dayOf(record)}
              figures={[{ value: write(record) }]}
            >
              {record.isNew && <Text style={styles.isNew}>{t('diary.stats.newRecord')}</Text>}
            </FigureRow>
          );
        })}
      </FigureRows>
      {gradeAdjusted.length > 0 && (
        <View style={styles.block}>
          <Text role="heading" aria-level={3} style={styles.title}>
            {t('diary.gradeAdjustedPace')}
          </Text>
          {gradeAdjusted.map(({ activityType, secondsPerKm, realSecondsPerKm, climbM }) => (
            <FigureRow
              key={activityType}
              name={t(`diary.activityTypes.${activityType}`)}
              detail={t('diary.gradeAdjustedPaceFrom', {
                real: formatPace(realSecondsPerKm),
                climb: climbM,
              })}
              figures={[{ value: formatPace(secondsPerKm) + t('diary.stats.perKm') }]}
            />
          ))}
        </View>
      )}
      {pace.length > 0 && <PaceRecords groups={pace} />}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    isNew: {
      ...typography.badge,
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      backgroundColor: successFill,
      color: colors.textDark,
    },
    block: { gap: spacing.sm },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

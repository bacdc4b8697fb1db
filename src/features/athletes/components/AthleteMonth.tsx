import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useIsOnlooker } from '@/features/health/visible/useIsOnlooker';
import { parseDate } from '@/shared/days';
import { formatNumber } from '@/shared/formatNumber';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { buildAthleteMonthSummary } from '../model/monthSummary';
import { useWithheld } from '../useWithheld';

/** What the diary says of this month. */
export function AthleteMonth({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const entries = useStore((state) => state.diaryEntries);
  const activities = useStore((state) => state.diaryActivities);
  const today = useToday();
  const isHidden = useIsOnlooker(athleteId);
  const isWithheld = useWithheld(athleteId);
  const month = useMemo(
    () => buildAthleteMonthSummary(athleteId, entries, activities, parseDate(today)),
    [athleteId, entries, activities, today],
  );
  if (isHidden) return null;
  if (isWithheld) return <Text style={styles.none}>{t('athletes.withheld')}</Text>;
  if (!month) return <Text style={styles.none}>{t('diary.noEntriesThisMonth')}</Text>;
  const figures = [
    [formatNumber(month.totalKm), 'KM'],
    [month.totalTime, t('myProfile.totalTime')],
    [month.entriesCount, t('diary.entriesLabel', { count: month.entriesCount })],
  ];
  return (
    <View style={styles.month}>
      <View style={styles.figures}>
        {figures.map(([figure, label]) => (
          <View key={label} style={styles.figure}>
            <Text
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.6}
              style={styles.number}
            >
              {figure}
            </Text>
            <Text style={styles.label}>{label}</Text>
          </View>
        ))}
      </View>
      <Text style={styles.period}>{t('diary.thisMonth')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    none: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    month: { gap: spacing.sm },
    // Large letters take a second line rather than lose digits.
    figures: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.sm, overflow: 'hidden' },
    // The time is often the longest.
    figure: {
      flexGrow: 1,
      flexShrink: 1,
      alignItems: 'center',
      paddingHorizontal: 4,
      // The first line of each row is cut off.
      marginLeft: -1,
      borderLeftWidth: 1,
      borderLeftColor: colors.surfaceLight,
    },
    number: { ...typography.h3, color: colors.text },
    label: { ...typography.label, color: colors.textSecondary },
    period: { ...typography.small, textAlign: 'right', color: colors.textSecondary },
  }),
);

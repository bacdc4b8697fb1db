import IconSparkles from '@tabler/icons-react-native/IconSparkles';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useIsAway } from '@/features/health/availability/useIsAway';
import type { PMCForecast } from '@/server/endpoints/diaryStatisticsCalls';
import { formatDateShort } from '@/shared/dateFormat';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { LOAD_COLORS } from './formStatus';
import { signedForm } from './loadScale';

/** More race dates than these are only counted. */
const DATES_SHOWN = 3;

interface Props {
  athleteId: string;
  outlook: PMCForecast;
}

export function ForecastPanel({ athleteId, outlook }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isAway = useIsAway(athleteId);
  const { forecast, recommendation, optimal_race_dates } = outlook;
  if (forecast.length === 0) return null;
  const peak = forecast.reduce((best, day) => (day.tsb > best.tsb ? day : best));
  const dates = optimal_race_dates.slice(0, DATES_SHOWN).map(formatDateShort).join(', ');
  const more = optimal_race_dates.length - DATES_SHOWN;
  return (
    <View style={styles.panel}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('diary.stats.pmc.forecastTitle')}
      </Text>
      {!isAway && (
        <View style={styles.row}>
          <IconSparkles size={18} color={LOAD_COLORS.tsb} />
          <Text style={styles.text}>{recommendation}</Text>
        </View>
      )}
      {dates && !isAway ? (
        <Text style={styles.text}>
          {t('common.labelFor', { label: t('diary.stats.pmc.optimalDates') })}{' '}
          <Text style={styles.good}>
            {dates}
            {more > 0 ? ` (+${more})` : ''}
          </Text>
        </Text>
      ) : null}
      <View style={styles.row}>
        <Text style={styles.text}>
          {t('common.labelled', {
            label: t('diary.stats.pmc.peakForm'),
            value: formatDateShort(peak.date),
          })}
        </Text>
        <Text style={styles.good}>TSB {signedForm(peak.tsb)}</Text>
      </View>
      <Text style={styles.basis}>{t('diary.stats.pmc.forecastBasis')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    panel: {
      gap: spacing.sm,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    row: { flexDirection: 'row', gap: spacing.sm },
    text: { flex: 1, fontSize: 14, lineHeight: 20, color: colors.text },
    basis: { ...typography.small, color: colors.textSecondary },
    good: { fontSize: 14, fontWeight: typography.weights.semibold, color: colors.textSuccess },
  }),
);

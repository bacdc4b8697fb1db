import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimingMs } from '@/shared/durations';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { CardStrip } from '@/ui/components/CardStrip';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { PaceRange } from '../../model/stats/timing/paceRange';
import { TimingBlock } from './TimingBlock';

export function OptimalPace({ pace }: { pace: PaceRange }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const rates = [
    { key: 'inRange', accuracy: pace.accuracyInRange },
    { key: 'outsideRange', accuracy: pace.accuracyOutsideRange },
  ] as const;
  return (
    <TimingBlock title={t('shootingTiming.optimalPace')}>
      <View style={styles.row}>
        <View style={styles.range}>
          <CardStrip color={colors.primary} />
          <Text style={styles.times}>
            {`${formatTimingMs(pace.minMs)} - ${formatTimingMs(pace.maxMs)}`}
          </Text>
          <Text style={styles.label}>{t('shootingTiming.yourOptimalRange')}</Text>
        </View>
        <View>
          <Text style={styles.caption}>{t('shootingTiming.accuracyByPace')}</Text>
          <View style={styles.rates}>
            {rates.map(({ key, accuracy }) => (
              <View key={key}>
                <Text style={[styles.rate, styles[key]]}>{formatPercent(rounded(accuracy))}</Text>
                <Text style={styles.label}>{t(`shootingTiming.${key}`)}</Text>
              </View>
            ))}
          </View>
        </View>
      </View>
    </TimingBlock>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.md },
    range: {
      flexGrow: 1,
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.primaryLight,
    },
    times: { ...typography.h3, color: colors.textAccent },
    label: { fontSize: 12, color: colors.textSecondary },
    caption: { ...typography.label, color: colors.textSecondary },
    rates: { flexDirection: 'row', gap: spacing.md },
    rate: typography.h3,
    inRange: { color: colors.textSuccess },
    outsideRange: { color: colors.textError },
  }),
);

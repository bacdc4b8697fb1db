import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import {
  getZonePercentages,
  getZoneSplitTotal,
  modeOfSplits,
} from '@/features/trainingload/model/zoneSplits';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { ZoneSplit } from '../../model/diaryActivity';
import { ZoneDistributionBar } from './ZoneDistributionBar';

interface Props {
  splits: readonly ZoneSplit[];
  totalDistance: number;
  totalDuration: number;
  showDistance: boolean;
  showDuration: boolean;
  showLabels?: boolean;
}

/** How much of the activity has a zone, and what is left. Nothing before the first amount. */
export function ZoneSummary({ splits, totalDistance, totalDuration, ...props }: Props) {
  const { showDistance, showDuration, showLabels = false } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const minutes = getZoneSplitTotal(splits, 'duration');
  const kilometres = getZoneSplitTotal(splits, 'distance');
  if (minutes <= 0 && kilometres <= 0) return null;

  const amounts = [
    {
      isShown: showDuration,
      sum: minutes,
      total: totalDuration,
      write: (value: number) => String(Math.round(value)),
      unit: t('diary.minutesShort'),
    },
    {
      isShown: showDistance,
      sum: kilometres,
      total: totalDistance,
      write: (value: number) => formatNumber(value, 1),
      unit: 'km',
    },
  ].filter(({ isShown }) => isShown);
  const entered = amounts
    .filter(({ sum }) => sum > 0)
    .map(({ sum, total, write, unit }) => `${write(sum)}/${write(total)} ${unit}`);
  const left = amounts
    .filter(({ sum, total }) => total > sum)
    .map(({ sum, total, write, unit }) => `${write(total - sum)} ${unit}`);
  return (
    <View style={styles.summary}>
      <ZoneDistributionBar
        percentages={getZonePercentages(splits, modeOfSplits(splits))}
        height={showLabels ? 12 : 6}
        showLabels={showLabels}
      />
      <View style={styles.line}>
        <Text style={styles.text}>{entered.join(' · ')}</Text>
        {left.length > 0 && (
          <Text style={styles.text}>{`${left.join(' · ')} ${t('zones.remainingShort')}`}</Text>
        )}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    summary: { gap: spacing.xs },
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'space-between',
      columnGap: spacing.md,
    },
    text: { ...typography.small, color: colors.textSecondary },
  }),
);

import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { rounded } from '@/shared/rounded';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { SleepImpact } from '../model/sleepImpact';

interface Props {
  impact: SleepImpact | null | undefined;
  style?: StyleProp<ViewStyle>;
}

/** Points of accuracy, and of how hard training felt: less makes no difference. */
const NOTED_ACCURACY = 2;
const NOTED_RPE = 0.3;

export const sleepImpactHasContent = (
  impact: SleepImpact | null | undefined,
): impact is SleepImpact => impact != null && (impact.accuracyDelta ?? impact.rpeDelta) !== null;

/** How an athlete shoots and feels after a short night; nothing while too few days tell it. */
export function SleepImpactCard({ impact, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (!sleepImpactHasContent(impact)) return null;
  const { splitHours, short, rested, accuracyDelta, rpeDelta } = impact;
  const accuracies = { short: short.accuracy, rested: rested.accuracy };
  const efforts = { short: short.rpe, rested: rested.rpe };
  const lines = [
    accuracyDelta !== null &&
      (Math.abs(accuracyDelta) < NOTED_ACCURACY
        ? t('health.sleepImpact.accuracySame')
        : t(`health.sleepImpact.${accuracyDelta > 0 ? 'accuracyWorse' : 'accuracyBetter'}`, {
            points: rounded(Math.abs(accuracyDelta)),
            ...accuracies,
          })),
    rpeDelta !== null &&
      (Math.abs(rpeDelta) < NOTED_RPE
        ? t('health.sleepImpact.rpeSame')
        : t(`health.sleepImpact.${rpeDelta > 0 ? 'rpeHarder' : 'rpeEasier'}`, {
            delta: Math.abs(rpeDelta),
            ...efforts,
          })),
  ];
  return (
    <StatsCard
      icon={<IconMoon size={20} color={colors.info} />}
      title={t('health.sleepImpact.title')}
      subtitle={t('health.sleepImpact.split', {
        hours: splitHours,
        short: short.days,
        rested: rested.days,
      })}
      style={style}
    >
      <View style={styles.lines}>
        {lines.map((line) =>
          line ? (
            <Text key={line} style={styles.line}>
              • {line}
            </Text>
          ) : null,
        )}
      </View>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    lines: { gap: spacing.xs },
    line: { ...typography.caption, lineHeight: 20, color: colors.text },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { CardStrip } from '@/ui/components/CardStrip';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ShootingInsight } from '../../model/stats/shootingInsight';
import { insightTexts } from '../insightTexts';
import { TimingBlock } from './TimingBlock';

export function TimingInsights({ insights }: { insights: readonly ShootingInsight[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <TimingBlock title={t('shootingTiming.timingInsights')}>
      {insights.map((insight) => {
        const { title, description } = insightTexts(t, insight);
        const tone = tones[insight.type];
        const color = tone && colors[tone];
        return (
          <View
            key={insight.id}
            style={[
              styles.insight,
              { backgroundColor: color ? `${color}15` : colors.surfaceLight },
            ]}
          >
            <CardStrip color={color ?? colors.textSecondary} />
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.description}>{description}</Text>
          </View>
        );
      })}
    </TimingBlock>
  );
}

const tones = {
  weakness: 'error',
  strength: 'success',
  trend: 'primary',
  tip: 'warning',
  consistency: null,
  suggestion: null,
} as const;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    insight: { gap: 2, padding: spacing.md, overflow: 'hidden', borderRadius: borderRadius.md },
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    description: { fontSize: 13, lineHeight: 18, color: colors.textSecondary },
  }),
);

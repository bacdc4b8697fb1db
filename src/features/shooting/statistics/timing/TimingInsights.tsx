import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ShootingInsight } from '../../model/stats/shootingInsight';
import { insightTexts } from '../insightTexts';
import { TimingBlock } from './TimingBlock';

export function TimingInsights({ insights }: { insights: readonly ShootingInsight[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <TimingBlock title={t('shootingTiming.timingInsights')}>
      {insights.map((insight) => {
        const { title, description } = insightTexts(t, insight);
        return (
          <View key={insight.id} style={[styles.insight, styles[insight.type]]}>
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.description}>{description}</Text>
          </View>
        );
      })}
    </TimingBlock>
  );
}

const useStyles = makeStyles((colors) => {
  const marked = (color: string) => ({ borderLeftColor: color, backgroundColor: `${color}15` });
  const plain = { borderLeftColor: colors.textSecondary, backgroundColor: colors.surfaceLight };
  return StyleSheet.create({
    insight: { gap: 2, padding: spacing.md, borderLeftWidth: 3, borderRadius: borderRadius.md },
    weakness: marked(colors.error),
    strength: marked(colors.success),
    trend: marked(colors.primary),
    tip: marked(colors.warning),
    consistency: plain,
    suggestion: plain,
    title: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    description: { fontSize: 13, lineHeight: 18, color: colors.textSecondary },
  });
});

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import type { StanceRhythm } from '../../model/stats/timing/rhythm';
import { TimingBlock } from './TimingBlock';

const levels = {
  excellent: { color: 'success', quality: 'consistent' },
  good: { color: 'textAccent', quality: 'consistent' },
  moderate: { color: 'warning', quality: 'inconsistent' },
  inconsistent: { color: 'error', quality: 'inconsistent' },
} as const;

export function RhythmScores({ rhythms }: { rhythms: readonly StanceRhythm[] }) {
  const { t } = useTranslation();
  return (
    <TimingBlock
      title={t('shootingTiming.rhythmScore')}
      notes={[t('shootingTiming.scoredPerStance'), t('shootingTiming.builtFromShotToShot')]}
    >
      {rhythms.map((rhythm) => (
        <RhythmScore key={rhythm.stance} {...rhythm} />
      ))}
    </TimingBlock>
  );
}

function RhythmScore({ stance, n, rhythm }: StanceRhythm) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const level = rhythm && levels[rhythm.rhythmLevel];
  const color = level ? colors[level.color] : colors.textSecondary;
  const count = t('shootingTiming.shotToShotCount', { count: n });
  return (
    <View style={styles.row}>
      <View style={[styles.badge, { borderColor: color }]}>
        <Text style={[styles.score, { color: readableOn(colors.surfaceLight, color) }]}>
          {rhythm ? rounded(rhythm.rhythmScore) : '-'}
        </Text>
        {rhythm && <Text style={styles.note}>/100</Text>}
      </View>
      <View style={styles.texts}>
        <View style={styles.header}>
          <Text style={styles.stance}>{t(`shooting.stances.${stance}`)}</Text>
          {rhythm && (
            <Text style={[styles.level, { color: readableOn(colors.surfaceLight, color) }]}>
              {t(`shootingTiming.rhythm.${rhythm.rhythmLevel}`)}
            </Text>
          )}
        </View>
        <Text style={styles.text}>
          {level
            ? t('shootingTiming.consistencyDesc', { quality: t(`shootingTiming.${level.quality}`) })
            : t('shootingTiming.needsFourShotToShotSplits')}
        </Text>
        <Text style={styles.note}>
          {rhythm ? `CV: ${formatPercent(rhythm.coefficientOfVariation, 1)} · ${count}` : count}
        </Text>
      </View>
    </View>
  );
}

const BADGE_SIZE = 70;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: BADGE_SIZE,
      height: BADGE_SIZE,
      borderWidth: 3,
      borderRadius: borderRadius.full,
      backgroundColor: colors.background,
    },
    score: { fontSize: 22, lineHeight: 26, fontWeight: typography.weights.bold },
    texts: { flex: 1, gap: 2 },
    header: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    stance: {
      ...typography.caption,
      flex: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    level: typography.label,
    text: { ...typography.caption, color: colors.text },
    note: { fontSize: 12, color: colors.textSecondary },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { Figures } from '@/ui/components/Figures';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { toneColors } from '../model/displayTone';
import type { CoachBoardRollup } from '../model/readinessBoard';
import { READINESS_LABEL_KEYS, READINESS_SHAPES, readinessTones } from '../model/readinessHeatmap';

/** The squad in figures. */
export function SquadToday({ rollup }: { rollup: CoachBoardRollup }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { week_pct, overtrained, form_n, plans_active, off_plan } = rollup;
  return (
    <Card>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('coachBoard.squadRollup')}
      </Text>
      <Figures
        figures={[
          {
            value: `${rollup.attention}`,
            label: t('coachBoard.needsAttention'),
            color: colors.textError,
          },
          { value: `${rollup.caution}`, label: t('coachBoard.caution'), color: colors.textWarning },
          { value: `${rollup.ready}`, label: t('coachBoard.ready'), color: colors.textSuccess },
          {
            value: `${rollup.athletes}`,
            label: t('coachBoard.athletes', { count: rollup.athletes }),
          },
        ]}
      />
      {/* Before them: other figures count as ready above. */}
      <Text style={styles.footnote}>
        {t('teamAnalytics.sharedHrvCount', { count: rollup.readiness_n })}
      </Text>
      <View style={styles.readiness}>
        {(['ready', 'caution', 'rest'] as const).map((state) => (
          <Text
            key={state}
            style={[styles.state, { color: colors[toneColors[readinessTones[state]]] }]}
          >
            {`${READINESS_SHAPES[state]} ${rollup[`readiness_${state}`]} ${t(READINESS_LABEL_KEYS[state])}`}
          </Text>
        ))}
      </View>
      {/* Where no form is known, nobody at risk would be a guess. */}
      {form_n !== 0 && (
        <Text style={styles.line}>{t('coachBoard.overtrainingRisk', { count: overtrained })}</Text>
      )}
      <Text style={styles.line}>
        {t('coachBoard.onPlan', { active: plans_active, off: off_plan })}
      </Text>
      {week_pct !== null && (
        <Text style={styles.line}>{t('coachBoard.weekAdherence', { pct: week_pct })}</Text>
      )}
      <CheckIns rollup={rollup} />
    </Card>
  );
}

function CheckIns({ rollup }: { rollup: CoachBoardRollup }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { check_in_n: total = 0, checked_in_today: done = 0, missed_check_in: quiet = 0 } = rollup;
  if (total === 0) return null;
  const texts = [
    t('coachBoard.checkedInToday', { done, total }),
    quiet > 0 && t('coachBoard.quietCheckIns', { count: quiet }),
  ];
  return (
    <Text style={[styles.line, quiet > 0 && styles.warning]}>
      {texts.filter(Boolean).join(' · ')}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.h3, color: colors.text },
    readiness: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      columnGap: spacing.md,
      rowGap: spacing.xs,
    },
    state: { ...typography.caption, fontWeight: typography.weights.semibold },
    footnote: { ...typography.small, color: colors.textSecondary },
    line: { ...typography.caption, color: colors.text },
    warning: { color: colors.textWarning },
  }),
);

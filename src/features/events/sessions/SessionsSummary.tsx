import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { accuracyText } from '@/features/shooting/accuracyText';
import { SHOOTING_TYPES, shootingTypeColor } from '@/features/shooting/components/TypeChips';
import { CardStrip } from '@/ui/components/CardStrip';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { PlainFigures } from '../detail/PlainFigures';
import { type EventSession, type SessionFigures, sumFigures } from './eventSessions';

/** How an event's shooting went, in all and for each type of session. */
export function SessionsSummary({ sessions }: { sessions: readonly EventSession[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet, isLandscape } = useResponsive();
  const all = sumFigures(sessions);
  const types = SHOOTING_TYPES.map((type) => ({ type, sum: sumFigures(sessions, type) }));
  return (
    <View style={styles.column}>
      {all.shots > 0 && (
        <View style={styles.card}>
          <PlainFigures
            figures={[
              [t('shooting.shootings', { count: all.sessions }), all.sessions],
              ...figuresOf(all, t),
            ]}
          />
        </View>
      )}
      <View style={[styles.types, isTablet && isLandscape && styles.beside]}>
        {types.map(
          ({ type, sum }) =>
            sum.sessions > 0 && (
              <View key={type} style={[styles.card, styles.type]}>
                <CardStrip color={shootingTypeColor(type, colors)} />
                <Text style={styles.typeName}>{t(`shooting.types.${type}`)}</Text>
                <PlainFigures figures={figuresOf(sum, t)} />
              </View>
            ),
        )}
      </View>
      <Text role="heading" aria-level={2} style={styles.title}>
        {`${t('shooting.shootings')} (${sessions.length})`}
      </Text>
    </View>
  );
}

const figuresOf = ({ targets, shots, hits }: SessionFigures, t: TFunction) =>
  [
    [t('events.targets', { count: targets }), targets],
    [t('shooting.misses'), `${shots - hits}/${shots}`],
    [t('events.accuracy'), accuracyText({ shots, hits })],
  ] as const;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm, marginBottom: spacing.sm },
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    types: { gap: spacing.sm },
    beside: { flexDirection: 'row' },
    type: { flexGrow: 1, overflow: 'hidden' },
    typeName: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    title: { ...typography.h3, marginTop: spacing.sm, color: colors.text },
  }),
);

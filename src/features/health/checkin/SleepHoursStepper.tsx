import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { toSleepHours } from './checkIn';

/** From where the first press starts. */
const USUAL_HOURS = 7.5;
const STEP = 0.5;

interface Props {
  hours: number | null;
  onChange: (hours: number) => void;
}

export function SleepHoursStepper({ hours, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const label = t('diary.sleepHours');
  const step = (sign: '−' | '+', by: number) => (
    <Pressable
      role="button"
      aria-label={t('common.labelled', {
        label,
        value: t(by > 0 ? 'common.increase' : 'common.decrease'),
      })}
      onPress={() => {
        haptics.light();
        onChange(toSleepHours((hours ?? USUAL_HOURS) + by));
      }}
      style={styles.step}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  );
  return (
    <View style={styles.row}>
      <Text style={[fieldStyles.label, styles.label]}>{label}</Text>
      {step('−', -STEP)}
      <Text aria-live="polite" style={[styles.hours, hours === null && styles.none]}>
        {`${hours === null ? '—' : formatNumber(hours)} ${t('diary.hoursShort')}`}
      </Text>
      {step('+', STEP)}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    label: { flex: 1 },
    step: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 56,
      height: 48,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    sign: { ...typography.h3, color: colors.text },
    hours: {
      ...typography.body,
      width: 64,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    none: { color: colors.textSecondary },
  }),
);

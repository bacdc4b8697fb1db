import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** In place of the usual one. */
  label?: string;
  /** 1..10. */
  value: number | null | undefined;
  /** Null when the chosen one is pressed again. */
  onChange: (value: number | null) => void;
  disabled?: boolean;
}

/** From 1 to 10; finer than the colours of zones and entries. */
const levelColors = [
  ...['#4CAF50', '#4CAF50', '#4CAF50', '#8BC34A', '#8BC34A'],
  ...['#FFEB3B', '#FFC107', '#FF9800', '#FF5722', '#F44336'],
];

/** How hard it felt. A phone shows the ten buttons in two rows, so that a thumb finds them. */
export function IntensitySlider({ label, value, onChange, disabled = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const choose = useRevocableChoice(value, onChange);
  const press = (level: number) => {
    haptics.light();
    choose(level);
  };
  const half = (levels: number[], ends: [string, string]) => (
    <View style={styles.half}>
      <View style={styles.buttons}>
        {levels.map((level) => {
          const isChosen = level === value;
          return (
            <Pressable
              key={level}
              {...spokenChoice(isChosen)}
              aria-label={`${t('diary.intensity')} ${level}`}
              disabled={disabled}
              onPress={() => press(level)}
              style={[styles.button, isChosen && { backgroundColor: levelColors[level - 1] }]}
            >
              <Text style={[styles.number, isChosen && styles.chosenNumber]}>{level}</Text>
            </Pressable>
          );
        })}
      </View>
      <View aria-hidden style={styles.ends}>
        {ends.map((end, index) => (
          <Text key={index} style={styles.end}>
            {end}
          </Text>
        ))}
      </View>
    </View>
  );
  return (
    <View style={styles.field}>
      <View style={styles.header}>
        <Text style={styles.label}>{label ?? t('diary.intensity')}</Text>
        {value ? (
          <Text style={styles.value}>
            {`${value}/10 - ${t(`diary.intensityLevels.${value}`, { defaultValue: '' })}`}
          </Text>
        ) : null}
      </View>
      <Text style={styles.end}>{t('diary.rpeDescription')}</Text>
      <View style={styles.halves}>
        {half([1, 2, 3, 4, 5], [t('diary.intensityRange.easy'), ''])}
        {half(
          [6, 7, 8, 9, 10],
          [t('diary.intensityRange.moderate'), t('diary.intensityRange.hard')],
        )}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    field: { gap: spacing.xs },
    header: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
    label: { ...typography.caption, color: colors.textSecondary },
    value: { ...typography.caption, fontWeight: typography.weights.bold, color: colors.text },
    halves: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    half: { flexGrow: 1, flexBasis: 236, gap: 2 },
    buttons: { flexDirection: 'row', gap: spacing.xs },
    button: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    number: { ...typography.body, color: colors.text },
    chosenNumber: { fontWeight: typography.weights.bold, color: colors.textDark },
    ends: { flexDirection: 'row', justifyContent: 'space-between' },
    end: { ...typography.small, color: colors.textSecondary },
  }),
);

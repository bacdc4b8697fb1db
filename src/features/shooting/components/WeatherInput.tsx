import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import {
  KNOWN_WEATHER,
  steppedTemperature,
  type WeatherCondition,
  type WeatherValue,
} from '../model/weather';

interface Props {
  value: WeatherValue;
  onChange: (value: WeatherValue) => void;
  /** One row of signs, for places without room for words. */
  compact?: boolean;
}

/** Each with the selector that makes it a coloured picture. */
const symbols: Record<WeatherCondition, string> = {
  sunny: '\u2600\uFE0F',
  cloudy: '\u2601\uFE0F',
  rain: '\u{1F327}\uFE0F',
  snow: '\u2744\uFE0F',
};

export const WeatherInput = memo(function WeatherInput({ compact = false, ...input }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (compact) {
    return (
      <View style={styles.compactRow}>
        <Temperature compact {...input} />
        <Conditions compact {...input} />
      </View>
    );
  }
  return (
    <View style={styles.sections}>
      <Text role="heading" aria-level={2} style={styles.heading}>
        {t('weather.title')}
      </Text>
      <View style={styles.section}>
        <Text style={styles.caption}>{t('weather.temperature')}</Text>
        <Temperature {...input} />
      </View>
      <View style={styles.section}>
        <Text style={styles.caption}>{t('weather.conditions')}</Text>
        <Conditions {...input} />
      </View>
    </View>
  );
});

function Temperature({ value, onChange, compact }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const { temperature } = value;
  const change = (step: number) => {
    haptics.light();
    onChange({ ...value, temperature: steppedTemperature(temperature, step) });
  };
  const button = (step: number) => {
    const sign = step < 0 ? '-' : '+';
    return (
      <Pressable
        role="button"
        aria-label={`${t('weather.temperature')} ${sign}${Math.abs(step)}`}
        onPress={() => change(step)}
        style={compact ? styles.compactStep : [styles.step, isTablet && styles.tabletButton]}
      >
        <Text style={[styles.stepText, isTablet && !compact && styles.tabletText]}>
          {compact ? sign : `${sign}${Math.abs(step)}`}
        </Text>
      </Pressable>
    );
  };
  const degrees = compact ? '°' : '°C';
  return (
    <View style={compact ? styles.compactTemperature : styles.row}>
      {!compact && button(-5)}
      {button(-1)}
      <Text
        accessibilityLiveRegion="polite"
        style={compact ? styles.compactValue : [styles.value, isTablet && styles.tabletValue]}
      >
        {temperature === null ? '--' : `${temperature}${degrees}`}
      </Text>
      {button(1)}
      {!compact && button(5)}
    </View>
  );
}

function Conditions({ value, onChange, compact }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const press = (word: WeatherCondition) => {
    haptics.selection();
    onChange({ ...value, conditions: word === value.conditions ? null : word });
  };
  return (
    <View style={compact ? styles.compactConditions : styles.row}>
      {KNOWN_WEATHER.map((word) => {
        const isCurrent = word === value.conditions;
        return (
          <Pressable
            key={word}
            {...spokenChoice(isCurrent)}
            aria-label={t(`weather.${word}`)}
            onPress={() => press(word)}
            style={[
              compact
                ? styles.compactCondition
                : [styles.condition, isTablet && styles.tabletButton],
              isCurrent && styles.current,
            ]}
          >
            <Text
              style={[
                compact ? styles.compactSymbol : styles.symbol,
                isCurrent && styles.currentWord,
              ]}
            >
              {symbols[word]}
            </Text>
            {!compact && (
              <Text
                numberOfLines={1}
                style={[
                  styles.word,
                  isTablet && styles.tabletWord,
                  isCurrent && styles.currentWord,
                ]}
              >
                {t(`weather.${word}`)}
              </Text>
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    sections: { gap: 12 },
    heading: { ...typography.label, color: colors.textSecondary },
    section: { gap: spacing.sm },
    caption: { ...typography.caption, color: colors.textSecondary },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    step: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    stepText: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    value: {
      flex: 1.5,
      textAlign: 'center',
      fontSize: 22,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    condition: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 68,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    // The colour is for devices that have no coloured pictures.
    symbol: { fontSize: 24, color: colors.text },
    word: { ...typography.small, color: colors.text },
    current: { backgroundColor: colors.primary },
    currentWord: { fontWeight: typography.weights.semibold, color: colors.textDark },
    tabletButton: { paddingVertical: 12 },
    tabletText: { fontSize: 18 },
    tabletValue: { fontSize: 26 },
    tabletWord: { fontSize: 14 },

    compactRow: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    compactTemperature: { flexDirection: 'row', alignItems: 'center' },
    compactStep: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
    compactValue: {
      minWidth: 36,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    compactConditions: { flexDirection: 'row', gap: spacing.xs },
    compactCondition: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.md,
    },
    compactSymbol: { fontSize: 18, color: colors.text },
  }),
);

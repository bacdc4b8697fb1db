import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { WEATHER_ICON_PATHS } from '../icons/iconPaths';
import { WeatherIcon } from '../icons/WeatherIcon';
import type { DiaryWeather } from '../model/diaryEntry';

interface Props {
  value: DiaryWeather | null | undefined;
  /** Null when the chosen one is pressed again. */
  onChange: (weather: DiaryWeather | null) => void;
  /** Each chip's begins with it, and ends with its weather. */
  testID?: string;
}

const options = Object.keys(WEATHER_ICON_PATHS) as DiaryWeather[];

export function WeatherChips({ value, onChange, testID }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.chips}>
      {options.map((weather) => {
        const isChosen = weather === value;
        return (
          <Pressable
            key={weather}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onChange(isChosen ? null : weather);
            }}
            testID={testID && `${testID}-${weather}`}
            style={[styles.chip, isChosen && styles.chosen]}
          >
            <WeatherIcon weather={weather} color={isChosen ? colors.textDark : colors.text} />
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>
              {t(`diary.weatherOptions.${weather}`)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 44,
      paddingHorizontal: 12,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    chosen: { backgroundColor: colors.primary },
    label: { ...typography.caption, color: colors.text },
    chosenLabel: { fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);

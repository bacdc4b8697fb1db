import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { aggregateZonePercentages } from '@/features/trainingload/model/zoneSplits';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { RatingIcon } from '../icons/RatingIcon';
import { getRatingColor } from '../icons/typeColors';
import { ZoneDistributionBar } from '../inputs/zones/ZoneDistributionBar';
import type { DiaryEntry } from '../model/diaryEntry';
import { figureTexts } from './figureTexts';

/** How it felt and what was done; nothing of an entry that says neither. */
export function EntryFigures({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { mood, energy_level: energy, activities = [] } = entry;
  const { done, aimed } = figureTexts(t, entry);
  return (
    <>
      {(mood || energy || done.length > 0 || aimed.length > 0) && (
        <View style={styles.figures}>
          {mood ? <RatingIcon of="mood" rating={mood} size={20} /> : null}
          {energy ? (
            <View style={styles.figure}>
              <RatingIcon of="energy" rating={energy} size={14} />
              <View style={styles.energy}>
                <View
                  style={[
                    styles.energyFill,
                    {
                      width: `${Math.min(100, energy * 20)}%`,
                      backgroundColor: getRatingColor(energy, colors),
                    },
                  ]}
                />
              </View>
            </View>
          ) : null}
          {done.map((text) => (
            <Text key={text} style={styles.text}>
              {text}
            </Text>
          ))}
          {aimed.map((text) => (
            <View key={text} style={styles.figure}>
              <ShootingIcon size={14} color={colors.textSecondary} />
              <Text style={styles.text}>{text}</Text>
            </View>
          ))}
        </View>
      )}
      <ZoneDistributionBar percentages={aggregateZonePercentages(activities)} height={4} />
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    figures: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 12,
      rowGap: spacing.xs,
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
    },
    figure: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    energy: {
      width: 40,
      height: 6,
      overflow: 'hidden',
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    energyFill: { height: 6 },
    text: { ...typography.caption, color: colors.text },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { translateShotPosition } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { PeriodFigures } from '../model/stats/athleteStats';
import type { ShotPosition } from '../model/stats/tallyShootings';

interface Props {
  positions: PeriodFigures['shotPositionStats'];
  /** Null for all. */
  selected: ShotPosition | null;
  onSelect: (position: ShotPosition | null) => void;
}

/** The first to the fifth shot; the selected one narrows the heatmap. */
export function ShotPositions({ positions, selected, onSelect }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {positions.map(({ position, accuracy, hits, total }) => {
        const isSelected = position === selected;
        const textStyle = isSelected && styles.selectedText;
        const percent = total > 0 ? formatPercent(rounded(accuracy)) : '–';
        return (
          <Pressable
            key={position}
            {...spokenChoice(isSelected)}
            aria-label={`${translateShotPosition(t, position)}: ${percent}, ${hits}/${total}`}
            onPress={() => {
              haptics.light();
              onSelect(isSelected ? null : position);
            }}
            style={[styles.card, isSelected && styles.selected]}
          >
            <Text style={[styles.text, textStyle]}>{position}</Text>
            <Text style={[styles.percent, textStyle]}>{percent}</Text>
            <Text style={[styles.text, textStyle]}>
              {/* Thousands go on two lines on a narrow phone. */}
              {`${hits}/\u200b${total}`}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: 6 },
    card: {
      flex: 1,
      alignItems: 'center',
      gap: spacing.xs,
      paddingVertical: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    selected: { backgroundColor: colors.primary },
    text: { fontSize: 12, textAlign: 'center', color: colors.textSecondary },
    percent: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
    selectedText: { color: colors.textDark },
  }),
);

/*
 * Draws one tile for each equipment type, with its icon and translated name, and marks the chosen
 * one. The choice lives with the parent: a press only reports the tile's type, and the mark moves
 * when the new `type` comes back in. There is no empty choice, so pressing the chosen tile reports
 * the same type again instead of clearing it.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { translateEquipmentType } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { EquipmentTypeIcon } from '../components/equipmentTypeIcons';
import { EQUIPMENT_TYPES, type EquipmentType } from '../model/equipment';

interface Props {
  type: EquipmentType;
  onChange: (type: EquipmentType) => void;
}

export function EquipmentTypeField({ type, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The widths leave room for the gaps between tiles: six at 14% take 84% of the line, three at
  // 30% take 90%. `flexGrow` then shares out what is left, so a full line reaches both edges.
  const { isTablet } = useResponsive();
  return (
    <View role="group" aria-label={t('equipment.type')}>
      <Text style={styles.label}>
        {t('equipment.type')}
        <Text style={styles.star}> *</Text>
      </Text>
      <View style={styles.types}>
        {EQUIPMENT_TYPES.map((each) => {
          // Drives the spoken state, the border, the icon and the name together, so what is read
          // out agrees with what is seen.
          const isChosen = each === type;
          return (
            <Pressable
              key={each}
              {...spokenChoice(isChosen)}
              onPress={() => onChange(each)}
              style={[
                styles.type,
                // Three or six in a line.
                { flexBasis: isTablet ? '14%' : '30%' },
                isChosen && styles.chosen,
              ]}
            >
              <EquipmentTypeIcon
                type={each}
                color={isChosen ? colors.textAccent : colors.textSecondary}
              />
              <Text numberOfLines={1} style={[styles.name, isChosen && styles.chosenName]}>
                {translateEquipmentType(t, each)}
              </Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/**
 * Each tile has its border from the start, in the colour of its own surface. Choosing one changes
 * only the border's colour, so the content doesn't shift by its width.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, marginBottom: spacing.xs, color: colors.textSecondary },
    star: { color: colors.textError },
    types: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    type: {
      flexGrow: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 64,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    chosen: { borderColor: colors.textAccent },
    name: { fontSize: 13, color: colors.text },
    chosenName: { fontWeight: typography.weights.bold, color: colors.textAccent },
  }),
);

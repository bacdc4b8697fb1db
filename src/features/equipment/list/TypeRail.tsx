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
  type: EquipmentType | null;
  onChange: (type: EquipmentType | null) => void;
}

/** All types side by side on the narrowest phone: their icons say which. */
export function TypeRail({ type, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const chip = (each: EquipmentType | null) => ({
    ...spokenChoice(each === type),
    onPress: () => onChange(each),
    style: [styles.chip, each === type && styles.chosen],
  });
  return (
    <View style={styles.rail}>
      <Pressable {...chip(null)}>
        <Text numberOfLines={1} style={[styles.all, type === null && styles.chosenText]}>
          {t('common.all')}
        </Text>
      </Pressable>
      {EQUIPMENT_TYPES.map((each) => (
        <Pressable key={each} {...chip(each)} aria-label={translateEquipmentType(t, each)}>
          <EquipmentTypeIcon
            type={each}
            size={isTablet ? 24 : 20}
            color={each === type ? colors.textDark : colors.text}
          />
        </Pressable>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    rail: { flexDirection: 'row', gap: spacing.xs },
    chip: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    chosen: { backgroundColor: colors.primary },
    all: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    chosenText: { color: colors.textDark },
  }),
);

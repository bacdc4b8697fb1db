import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { activityTypeColors } from '../icons/typeColors';
import { type ActivityType, ALL_ACTIVITY_TYPES } from '../model/diaryActivity';

interface Props {
  value: ActivityType;
  onSelect: (type: ActivityType) => void;
}

/** All types close together, where the grid would take half a screen. */
export function ActivityTypeChips({ value, onSelect }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View role="group" aria-label={t('diary.activityType')} style={styles.chips}>
      {ALL_ACTIVITY_TYPES.map((type) => {
        const isChosen = type === value;
        return (
          <Pressable
            key={type}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onSelect(type);
            }}
            style={[styles.chip, isChosen && { backgroundColor: activityTypeColors[type] }]}
          >
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>
              {t(`diary.activityTypes.${type}`)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    chip: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: 12,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    label: { ...typography.caption, color: colors.text },
    chosenLabel: { fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);

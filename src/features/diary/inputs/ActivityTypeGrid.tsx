import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import type { ActivityType } from '../model/diaryActivity';

interface Props {
  value?: ActivityType | null;
  onSelect: (type: ActivityType) => void;
  /** In place of all of them. */
  types?: readonly ActivityType[];
}

/** Not the order of the lists: what is trained alike stands together here. */
const allTypes: ActivityType[] = [
  'running',
  'cycling',
  'skiing',
  'swimming',
  'walking',
  'scooter',
  'roller_skiing',
  'strength',
  'shooting',
  'rest',
  'other',
];

/** One tap on what was done. */
export function ActivityTypeGrid({ value, onSelect, types = allTypes }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  return (
    <View style={styles.grid}>
      {types.map((type) => {
        const isChosen = type === value;
        return (
          <Pressable
            key={type}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onSelect(type);
            }}
            style={[
              styles.tile,
              types.length === 4 && styles.half,
              isTablet && styles.tabletTile,
              isChosen && styles.chosen,
            ]}
          >
            <ActivityTypeBadge type={type} size={isTablet ? 56 : 48} />
            <Text numberOfLines={2} style={styles.name}>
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
    grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: spacing.sm },
    tile: {
      width: '31%',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 96,
      paddingHorizontal: 2,
      paddingVertical: spacing.sm,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    // Four would leave one alone in its row.
    half: { width: '47%' },
    tabletTile: { width: '23.5%' },
    chosen: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    name: { ...typography.small, textAlign: 'center', color: colors.text },
  }),
);

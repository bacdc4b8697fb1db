import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { getEntryTypeIcon } from '../icons/entryTypeIcon';
import { getEntryTypeColor } from '../icons/typeColors';
import type { EntryType } from '../model/diaryEntry';

interface Props {
  value: EntryType | null;
  onChange: (type: EntryType) => void;
  /** With the days around a competition. */
  showAllTypes?: boolean;
}

const someTypes: EntryType[] = ['training', 'race', 'rest_day', 'note'];
/** What a user can choose; a check-in has a form of its own. */
export const ENTRY_TYPES = [
  'training',
  'race',
  'rest_day',
  'pre_competition',
  'post_competition',
  'note',
] as const satisfies EntryType[];

/** What kind of entry it is; one type always holds. */
export function EntryTypeCards({ value, onChange, showAllTypes = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  return (
    <View style={styles.cards}>
      {(showAllTypes ? ENTRY_TYPES : someTypes).map((type) => {
        const isChosen = type === value;
        const color = getEntryTypeColor(type, colors);
        return (
          <Pressable
            key={type}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onChange(type);
            }}
            style={[
              styles.card,
              isTablet && styles.cardTablet,
              isChosen && styles.chosen,
              isChosen && { borderColor: color },
            ]}
          >
            <View style={[styles.disc, { backgroundColor: `${color}${isChosen ? '40' : '20'}` }]}>
              {getEntryTypeIcon(type, isChosen ? color : colors.textSecondary, 20)}
            </View>
            <Text numberOfLines={1} style={[styles.name, isChosen && styles.chosenName]}>
              {t(`diary.entryTypes.${type}`)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    cards: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    // Two beside each other on a phone, all of them on a tablet.
    card: {
      flexGrow: 1,
      flexBasis: '40%',
      alignItems: 'center',
      gap: spacing.xs,
      padding: spacing.sm,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    cardTablet: { flexBasis: 110 },
    chosen: { backgroundColor: colors.surfaceLight },
    disc: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
    },
    name: { ...typography.small, color: colors.textSecondary },
    chosenName: { fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

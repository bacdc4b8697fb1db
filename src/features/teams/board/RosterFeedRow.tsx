import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { EntryTypeBadge } from '@/features/diary/icons/EntryTypeBadge';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { RosterFeedEntry } from './rosterFeed';

interface Props {
  entry: RosterFeedEntry;
  onPress: (entry: RosterFeedEntry) => void;
}

export const RosterFeedRow = memo(function RosterFeedRow({ entry, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { athlete_name, title, entry_type: type } = entry;
  return (
    <Pressable
      role="button"
      onPress={() => onPress(entry)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {athlete_name}
        </Text>
        <Text numberOfLines={1} style={styles.title}>
          {title || t(`diary.entryTypes.${type}`, { defaultValue: type })}
        </Text>
      </View>
      <EntryTypeBadge type={type} />
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 60,
      marginBottom: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    title: { ...typography.caption, color: colors.textSecondary },
  }),
);

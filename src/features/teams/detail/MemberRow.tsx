import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { Pressable } from '@/ui/components/Pressable';
import { RemoveButton } from '@/ui/components/RemoveButton';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  athlete: Athlete;
  onPress: (athleteId: string) => void;
  /** Left out for whoever may only look at the team. */
  onRemove?: (athlete: Athlete) => void;
}

/** Takes the same functions for all rows. */
export const MemberRow = memo(function MemberRow({ athlete, onPress, onRemove }: Props) {
  const styles = useStyles();
  const name = athleteName(athlete);
  return (
    <View style={styles.row}>
      <Pressable role="button" onPress={() => onPress(athlete.id)} style={styles.athlete}>
        <AthleteAvatar athlete={athlete} size={36} />
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
      </Pressable>
      {onRemove && <RemoveButton name={name} onPress={() => onRemove(athlete)} />}
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      marginBottom: spacing.sm,
      paddingRight: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    athlete: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: 12,
    },
    name: { flex: 1, ...typography.body, color: colors.text },
  }),
);

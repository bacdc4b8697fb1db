import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useToday } from '@/ui/hooks/useToday';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { currentAvailabilityIn } from '../model/availability';

interface Props {
  athleteId: string;
  onPress: () => void;
}

/** Whether the athlete can train today, with the way to what was recorded. */
export function AvailabilityRow({ athleteId, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const { canEdit } = useAthletePermissions(athleteId);
  const block = useStore((state) =>
    currentAvailabilityIn(state.athleteAvailabilities, athleteId, today),
  );
  const isOpen = Boolean(block && !block.ends_on);
  return (
    <Pressable
      role="button"
      aria-label={t('availability.title')}
      onPress={onPress}
      style={[styles.row, block && styles.away]}
    >
      <Text style={styles.state}>
        {t(block ? `availability.states.${block.state}` : 'availability.available')}
      </Text>
      {canEdit && (
        <Text style={styles.action}>
          {t(isOpen ? 'availability.imBack' : 'availability.record')}
        </Text>
      )}
      <ChevronRightIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 48,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    away: { backgroundColor: `${colors.warning}25` },
    state: { flex: 1, ...typography.body, color: colors.text },
    action: { ...typography.caption, color: colors.textAccent },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { useAthletePermissions } from '../athletePermissions';
import { teamSharingInfo } from '../model/teamSharing';

/** Why there is nothing to edit on another coach's athlete. */
export function ReadOnlyBadge({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isOwner, effectivePermission } = useAthletePermissions(athleteId);
  const [team] = useStore(
    useShallow((state) => teamSharingInfo(state, athleteId)?.teamNames.slice(0, 1) ?? []),
  );
  if (isOwner || effectivePermission !== 'view') return null;
  return (
    <Text numberOfLines={1} style={styles.badge}>
      {team ? t('athletes.sharedViaTeam', { team }) : t('common.readOnly')}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      flexShrink: 1,
      overflow: 'hidden',
      paddingHorizontal: 8,
      paddingVertical: 4,
      borderRadius: borderRadius.sm,
      textTransform: 'uppercase',
      fontSize: 11,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
      backgroundColor: colors.surfaceLight,
    },
  }),
);

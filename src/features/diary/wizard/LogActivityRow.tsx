import IconEdit from '@tabler/icons-react-native/IconEdit';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { FLOATING_BUTTON_REACH } from '@/ui/components/FloatingButton';
import { Pressable } from '@/ui/components/Pressable';
import { RowButton } from '@/ui/components/RowButton';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import { type EntryWays, useLoadedWizard } from './useLoadedWizard';
import { useOfferedTypes } from './useOfferedTypes';

interface Props extends EntryWays {
  athleteId: string;
}

/** The way to write in the diary from another screen, and the sports to begin with. */
export function LogActivityRow({ athleteId, ...ways }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { canEdit } = useAthletePermissions(athleteId);
  const prefersForm = useStore((state) => state.user?.diary_default_form === 'full');
  const types = useOfferedTypes(athleteId);
  const { open, isLoading, wizard } = useLoadedWizard(ways);
  if (!canEdit) return null;

  const press = () => {
    if (prefersForm) {
      haptics.medium();
      ways.openForm({ athleteId });
    } else {
      haptics.light();
      void open({ athleteId });
    }
  };
  return (
    <View style={styles.group}>
      <RowButton
        text={t('diary.quickEntry.logActivity')}
        icon={<IconEdit size={20} color={colors.textSecondary} />}
        isBusy={isLoading}
        onPress={press}
      >
        {isLoading && <ActivityIndicator size="small" color={colors.textSecondary} />}
      </RowButton>
      {!prefersForm && (
        <View style={[styles.types, !isTablet && styles.besideButton]}>
          {types.slice(0, 4).map((type) => (
            <Pressable
              key={type}
              role="button"
              aria-label={`${t('diary.quickEntry.logActivity')}: ${t(`diary.activityTypes.${type}`)}`}
              disabled={isLoading}
              onPress={() => {
                haptics.light();
                void open({ athleteId, activityType: type });
              }}
              style={styles.type}
            >
              <ActivityTypeBadge type={type} />
            </Pressable>
          ))}
        </View>
      )}
      {wizard}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    group: { gap: spacing.sm },
    types: { flexDirection: 'row', gap: spacing.sm },
    // The home screen and its card have such an edge each.
    besideButton: { paddingRight: FLOATING_BUTTON_REACH - 2 * spacing.md },
    type: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 44,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
  }),
);

import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { categorizeConflicts } from '@/server/conflictRules';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { useUserSync } from '../sync/useUserSync';
import { ConflictResolutionModal } from './ConflictResolutionModal';

/** On the edge of the tab bar, whichever synchronisation has found them: until they are settled the edits wait. */
export function ConflictNotice() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isLandscape } = useResponsive();
  const open = categorizeConflicts(useStore((state) => state.syncConflicts)).manual;
  const { ask, conflictDialog } = useUserSync(() => {});
  return (
    <>
      {open.length > 0 && (
        <View style={!isLandscape && styles.onEdge}>
          <Pressable role="button" hitSlop={12} onPress={() => ask(open)} style={styles.pill}>
            <Text style={styles.text}>{t('sync.conflictsCount', { count: open.length })}</Text>
          </Pressable>
        </View>
      )}
      <ConflictResolutionModal {...conflictDialog} />
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    onEdge: {
      position: 'absolute',
      top: -22,
      right: 0,
      left: 0,
      alignItems: 'center',
      pointerEvents: 'box-none',
    },
    pill: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: colors.warning,
      borderRadius: 999,
      backgroundColor: colors.surface,
    },
    text: { ...typography.small, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

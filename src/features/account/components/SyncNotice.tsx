import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import {
  askAboutConflicts,
  closeSyncQuestions,
  showRefusedChanges,
  useSyncQuestions,
} from '@/shared/syncQuestions';
import { Pressable } from '@/ui/components/Pressable';
import { usePart } from '@/ui/hooks/usePart';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { useResponsive } from '@/ui/responsive';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';

/** Loaded when they are first asked: they know the names of all records and fields. */
const loadQuestions = () => import('./SyncQuestions');

/**
 * A sign in the tab bar, which every screen has: some changes wait for a decision, or will never
 * be taken. It leads to them.
 */
export function SyncNotice() {
  const isOpen = useSyncQuestions(({ shown }) => shown !== null);
  const part = usePart('SyncNotice', isOpen, loadQuestions, closeSyncQuestions);
  return (
    <>
      <Sign />
      {isOpen && part && <part.SyncQuestions />}
    </>
  );
}

function Sign() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isLandscape } = useResponsive();
  const conflicts = useStore((state) => state.syncConflicts.length);
  const refused = useStore((state) => state.refusedChanges.filter(({ isRead }) => !isRead).length);
  const count = conflicts || refused;
  if (count === 0) return null;
  const text =
    conflicts > 0 ? t('sync.conflictsCount', { count }) : t('records.refusedCount', { count });
  return (
    <View {...spokenStatus} style={isLandscape ? styles.inSidebar : styles.inBar}>
      <Pressable
        role="button"
        aria-label={text}
        onPress={conflicts > 0 ? askAboutConflicts : showRefusedChanges}
        style={styles.reach}
      >
        <View style={styles.pill}>
          <WarningIcon size={14} color={colors.warning} />
          <Text numberOfLines={1} style={styles.text}>
            {count}
          </Text>
        </View>
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Between the two tabs in the middle: above the bar it would cover the recorder's targets.
    inBar: {
      position: 'absolute',
      top: 2,
      right: 0,
      left: 0,
      alignItems: 'center',
      pointerEvents: 'box-none',
    },
    inSidebar: { position: 'absolute', right: 0, bottom: 0, left: 0, alignItems: 'center' },
    reach: { alignItems: 'center', justifyContent: 'center', minWidth: 44, minHeight: 44 },
    pill: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      minHeight: 26,
      paddingHorizontal: 8,
      borderWidth: 1,
      borderColor: colors.warning,
      borderRadius: 999,
      backgroundColor: colors.surface,
    },
    text: { ...typography.small, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

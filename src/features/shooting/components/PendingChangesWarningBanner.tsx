import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatDate } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { orTell } from '@/ui/orTell';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { keptShootings, sendKept } from '../refusedShootings';

/** Warns that edits pile up on the device, or that shots were refused, and offers to synchronise. */
export function PendingChangesWarningBanner({ onSyncPress }: { onSyncPress?: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isWarning = useStore((state) => state.pendingChangesWarning);
  const aside = useStore((state) => state.pendingChangesDataLoss);
  const waiting = useStore((state) => state.pendingChangesCount);
  const canSync = useStore((state) => state.isOnline && !state.isSyncing);
  const { text: refused, canSend } = useRefusedShootings();
  const isFull = aside > 0;
  const hasNothingToSay = !isWarning && !isFull && !refused;
  useCoverLastPress(hasNothingToSay);
  if (hasNothingToSay) return null;
  const title = isFull
    ? 'sync.dataLossTitle'
    : isWarning
      ? 'sync.pendingWarningTitle'
      : 'sync.refusedShotsTitle';
  const canHelp = isFull || isWarning;
  return (
    <View
      {...spokenAlert}
      style={[
        styles.strip,
        { backgroundColor: `${colors.warning}20`, borderBottomColor: `${colors.warning}40` },
      ]}
    >
      <WarningIcon size={20} color={colors.warning} />
      <View style={styles.texts}>
        <Text style={[styles.title, { color: colors.textWarning }]}>{t(title)}</Text>
        {canHelp && (
          <Text style={styles.message}>
            {isFull
              ? t('sync.dataLossMessage', { count: aside })
              : t('sync.pendingWarningMessage', { count: waiting })}
          </Text>
        )}
        {refused !== '' && <Text style={styles.message}>{refused}</Text>}
      </View>
      {canHelp && canSync && onSyncPress && (
        <Pressable role="button" onPress={onSyncPress} style={styles.button}>
          <RefreshIcon size={16} color={colors.textAccent} />
          <Text style={styles.buttonText}>{t('sync.syncNow')}</Text>
        </Pressable>
      )}
      {canSend && (
        <Pressable role="button" onPress={send} style={styles.button}>
          <Text style={styles.buttonText}>{t('sync.sendShots')}</Text>
        </Pressable>
      )}
      {refused !== '' && (
        <Pressable role="button" onPress={dismissRefused} style={styles.button}>
          <Text style={styles.buttonText}>{t('common.dismiss')}</Text>
        </Pressable>
      )}
    </View>
  );
}

const dismissRefused = () => void storage.forgetRefusedShootings();

const send = () => void orTell('[Refused] Not sent:', 'common.saveFailed', sendKept);

/** Whose shots the server did not take, and where they are now; a line each. */
function useRefusedShootings() {
  const { t } = useTranslation();
  const refused = useStore((state) => state.refusedShootings);
  const athletes = useStore((state) => state.athletes);
  const sendable = useStore(
    useShallow((state) => refused.filter((one) => keptShootings(state, one).length > 0)),
  );
  const lines = refused.map((shooting) => {
    const athlete = rowsBy(athletes, 'id', shooting.athleteId)[0];
    const date = formatDate(shooting.date);
    // Who isn't in sight any more has left the device, with the shots.
    if (!athlete) return t('sync.refusedShotsGone', { date });
    const text = sendable.includes(shooting) ? 'sync.refusedShotsAgain' : 'sync.refusedShots';
    return t(text, { name: athleteName(athlete), date });
  });
  return { text: lines.join('\n'), canSend: sendable.length > 0 };
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    strip: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'flex-end',
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderBottomWidth: 1,
    },
    // Where a long button would leave less, it goes below.
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: 190 },
    title: { ...typography.caption, fontWeight: typography.weights.bold },
    message: { ...typography.caption, color: colors.textSecondary },
    button: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 48,
      paddingHorizontal: 12,
      borderRadius: borderRadius.sm,
      backgroundColor: `${colors.primary}20`,
    },
    buttonText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);

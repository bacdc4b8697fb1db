import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text } from 'react-native';
import { useAthletes, useUser } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { ConflictResolutionModal } from '@/features/account/components/ConflictResolutionModal';
import { useUserSync } from '@/features/account/sync/useUserSync';
import type { Athlete } from '@/features/athletes/model/athlete';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useToast } from '@/ui/components/ToastProvider';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { AthleteForm } from './AthleteForm';
import { SyncState } from './SyncState';

export function RosterPage() {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const user = useUser();
  const { showToast } = useToast();
  const { sync, isSyncing, conflictDialog } = useUserSync(({ success }) => {
    if (success) return;
    const { isOnline } = useStore.getState();
    if (isOnline) showToast('error', t('common.refreshFailed'));
    else showToast('warning', t('common.refreshFailedOffline'));
  });
  const [edited, setEdited] = useState<Athlete | 'new' | null>(null);

  const byName = new Intl.Collator(i18n.language).compare;
  const athletes = useAthletes()
    .filter((athlete) => !athlete.is_guest)
    .sort((a, b) => byName(a.lastname, b.lastname) || byName(a.firstname, b.firstname));

  return (
    <ScreenFrame
      title={t('navigation.athletes')}
      subtitle={user?.name}
      actions={
        <Pressable
          role="button"
          aria-label={t('athletes.addAthlete')}
          onPress={() => setEdited('new')}
          style={styles.add}
        >
          <PlusIcon size={28} color={colors.textAccent} />
        </Pressable>
      }
    >
      <RefreshableList
        data={athletes}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <AthleteRow athlete={item} onPress={() => setEdited(item)} />}
        refreshing={isSyncing}
        onRefresh={() => sync()}
        ListHeaderComponent={<SyncState />}
        ListEmptyComponent={
          <EmptyState
            icon={<AthletesIcon size={64} color={colors.textSecondary} />}
            title={t('athletes.noAthletes')}
            actionLabel={t('athletes.addAthlete')}
            onAction={() => setEdited('new')}
          />
        }
      />
      {edited && (
        <AthleteForm athlete={edited === 'new' ? null : edited} onClose={() => setEdited(null)} />
      )}
      <ConflictResolutionModal {...conflictDialog} />
    </ScreenFrame>
  );
}

function AthleteRow({ athlete, onPress }: { athlete: Athlete; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { firstname, lastname, notes } = athlete;
  const isViewOnly = athlete.shared_permission === 'view';
  return (
    <Pressable role="button" disabled={isViewOnly} onPress={onPress} style={styles.row}>
      <Text style={styles.name}>{`${firstname} ${lastname}`}</Text>
      {notes ? (
        <Text numberOfLines={2} style={styles.detail}>
          {notes}
        </Text>
      ) : null}
      {isViewOnly && <Text style={styles.detail}>{t('common.viewOnly')}</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Its sign stands in line with the list below.
    add: { marginRight: -10, padding: 10 },
    row: {
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 56,
      marginBottom: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    name: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    detail: { ...typography.caption, color: colors.textSecondary },
    footer: { flexDirection: 'row', justifyContent: 'center', marginTop: spacing.lg },
  }),
);

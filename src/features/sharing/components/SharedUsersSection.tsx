import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { ActionButton } from '@/ui/components/ActionButton';
import { AddButton } from '@/ui/components/AddButton';
import { Pressable } from '@/ui/components/Pressable';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RowButton } from '@/ui/components/RowButton';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { loadSharedUsers } from '../itemShares';
import type { ItemToShare, SharedUser } from '../model/shares';
import { InitialAvatar } from './InitialAvatar';

interface Props {
  item: ItemToShare;
  isOwner: boolean;
  /** Each new number loads the list again. */
  refreshTrigger: number;
  onSharePress: () => void;
  onManagePress: () => void;
  onCountChange: (count: number) => void;
}

/** For whoever may edit the item: the accounts that it is shared with. */
export function SharedUsersSection(props: Props) {
  const { item, isOwner, refreshTrigger, onSharePress, onManagePress, onCountChange } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isOnline = useStore((state) => state.isOnline);
  // Whoever is the athlete has a coach who owns the profile, and so needs no share.
  const coach = useStore((state) =>
    item.type === 'athlete'
      ? rowsBy(state.athleteConnections, 'athlete_id', item.itemId).find(
          ({ status }) => status === 'accepted',
        )?.athlete?.coach?.name
      : null,
  );
  const { users, hasFailed, retry } = useSharedUsers(item, refreshTrigger, onCountChange);
  return (
    <View style={styles.column}>
      {!isOnline && <Text style={styles.text}>{t('share.offlineUnavailable')}</Text>}
      {isOnline && hasFailed && (
        <>
          <Text {...spokenAlert} style={styles.text}>
            {t('share.loadError')}
          </Text>
          <ActionButton look="choice" label={t('common.retry')} onPress={retry} />
        </>
      )}
      {isOnline && !users && !hasFailed && <ActivityIndicator color={colors.textAccent} />}
      {coach && (
        <Text style={styles.text}>
          {t('common.labelled', { label: t('myConnections.coach'), value: coach })}
        </Text>
      )}
      {isOnline && users?.length === 0 && !coach && (
        <RowButton text={t('share.notShared')} onPress={onManagePress} />
      )}
      {isOnline &&
        users?.map((user) => <UserButton key={user.id} user={user} onPress={onManagePress} />)}
      {isOwner && (
        <View style={styles.add}>
          <AddButton label={t('common.add')} onPress={onSharePress} />
        </View>
      )}
    </View>
  );
}

function UserButton({ user, onPress }: { user: SharedUser; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { email, permission } = user;
  const name = user.name || email.split('@')[0]!;
  const right = t(permission === 'edit' ? 'share.canEdit' : 'share.viewOnly');
  return (
    <Pressable role="button" aria-label={`${name}, ${right}`} onPress={onPress} style={styles.user}>
      <InitialAvatar name={name} />
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <QuietBadge isMarked={permission === 'edit'} text={right} />
        </View>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.email}>
          {email}
        </Text>
      </View>
      <ChevronRightIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

/** Null until the first answer has come. */
function useSharedUsers(
  item: ItemToShare,
  refreshTrigger: number,
  onCountChange: (count: number) => void,
) {
  const { type, itemId } = item;
  const isOnline = useStore((state) => state.isOnline);
  // The page where access is changed lies above this one.
  const isFocused = useIsFocused();
  const [users, setUsers] = useState<SharedUser[] | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const [attempt, setAttempt] = useState(1);

  const load = useEffectEvent(async (isWanted: () => boolean) => {
    try {
      const found = await loadSharedUsers(item);
      if (!isWanted()) return;
      setUsers(found);
      setHasFailed(false);
      onCountChange(found.length);
    } catch (error) {
      logger.error('[SharedUsersSection] Failed to load shared users:', error);
      if (isWanted()) setHasFailed(true);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them is a reason to load anew
  useEffect(() => {
    if (!isOnline || !isFocused) return;
    let isWanted = true;
    void load(() => isWanted);
    return () => {
      isWanted = false;
    };
  }, [type, itemId, isOnline, isFocused, refreshTrigger, attempt]);

  const retry = () => {
    setHasFailed(false);
    setAttempt(attempt + 1);
  };
  return { users, hasFailed, retry };
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    text: {
      ...typography.body,
      paddingVertical: spacing.sm,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    user: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 64,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1, gap: 2 },
    nameLine: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: { ...typography.body, flexShrink: 1, color: colors.text },
    email: { ...typography.caption, color: colors.textSecondary },
    add: { alignSelf: 'flex-start' },
  }),
);

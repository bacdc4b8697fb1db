import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { coachOf } from '@/features/athletes/ownConnection';
import { logger } from '@/shared/logger';
import type { SharePermission } from '@/shared/records';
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
import { loadReaders, type Readers } from '../itemShares';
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

/** For whoever may edit the item: the accounts that see it. */
export function SharedUsersSection(props: Props) {
  const { item, isOwner, refreshTrigger, onSharePress, onManagePress, onCountChange } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isOnline = useStore((state) => state.isOnline);
  // Whoever is the athlete has a coach who owns the profile, and so needs no share.
  const coach = useStore((state) => (item.type === 'athlete' ? coachOf(state, item.itemId) : null));
  const { readers, hasFailed, retry } = useReaders(item, refreshTrigger, onCountChange);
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
      {isOnline && !readers && !hasFailed && <ActivityIndicator color={colors.textAccent} />}
      {coach && (
        <Text style={styles.text}>
          {t('common.labelled', { label: t('myConnections.coach'), value: coach })}
        </Text>
      )}
      {isOnline && readers?.isWithheld && countOf(readers) > 0 && (
        <Text style={styles.text}>{t('share.withheld')}</Text>
      )}
      {isOnline &&
        readers?.users.map((user) => (
          <UserButton key={user.id} user={user} onPress={onManagePress} />
        ))}
      {isOnline &&
        readers?.throughTeams.map(({ user_id, name, team_name, permission }) => (
          <View key={user_id} style={styles.user}>
            <UserTexts
              name={name}
              detail={t('share.throughTeam', { team: team_name })}
              permission={permission}
            />
          </View>
        ))}
      {isOnline && readers?.users.length === 0 && (
        // No name stands here that would lead to the page where access is given and taken.
        <RowButton
          text={t(coach || countOf(readers) > 0 ? 'share.manageShares' : 'share.notShared')}
          onPress={onManagePress}
        />
      )}
      {isOwner && (
        <View style={styles.add}>
          <AddButton label={t('common.add')} onPress={onSharePress} />
        </View>
      )}
    </View>
  );
}

const countOf = ({ users, throughTeams }: Readers) => users.length + throughTeams.length;

const rightTexts = { edit: 'share.canEdit', view: 'share.viewOnly' } as const;

function UserButton({ user, onPress }: { user: SharedUser; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { email, permission } = user;
  const name = user.name || email.split('@')[0]!;
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${t(rightTexts[permission])}`}
      onPress={onPress}
      style={styles.user}
    >
      <UserTexts name={name} detail={email} permission={permission} />
      <ChevronRightIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

interface UserTextsProps {
  name: string;
  /** The address, or why they see the item. */
  detail: string;
  permission: SharePermission;
}

function UserTexts({ name, detail, permission }: UserTextsProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <>
      <InitialAvatar name={name} />
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <QuietBadge isMarked={permission === 'edit'} text={t(rightTexts[permission])} />
        </View>
        <Text numberOfLines={1} ellipsizeMode="middle" style={styles.detail}>
          {detail}
        </Text>
      </View>
    </>
  );
}

/** Null until the first answer has come. */
function useReaders(
  item: ItemToShare,
  refreshTrigger: number,
  onCountChange: (count: number) => void,
) {
  const { type, itemId } = item;
  const isOnline = useStore((state) => state.isOnline);
  // The page where access is changed lies above this one.
  const isFocused = useIsFocused();
  const [readers, setReaders] = useState<Readers | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const [attempt, setAttempt] = useState(1);

  const load = useEffectEvent(async (isWanted: () => boolean) => {
    try {
      const found = await loadReaders(item);
      if (!isWanted()) return;
      setReaders(found);
      setHasFailed(false);
      onCountChange(countOf(found));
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
  return { readers, hasFailed, retry };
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
    detail: { ...typography.caption, color: colors.textSecondary },
    add: { alignSelf: 'flex-start' },
  }),
);

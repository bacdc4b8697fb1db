import { type RouteProp, useRoute } from '@react-navigation/native';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useIsConfirmed } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { useRecordsOf } from '@/data/useRecordsOf';
import { SignInFrame } from '@/features/account/signin/SignInFrame';
import { InitialAvatar } from '@/features/sharing/components/InitialAvatar';
import { apiClient } from '@/server/apiClient';
import { isApiError } from '@/server/apiError';
import { syncManager } from '@/server/syncManager';
import { whyFailed } from '@/server/whyFailed';
import { logger } from '@/shared/logger';
import type { RootRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { displacedProfile } from '../connections/displacedProfile';
import type { InvitationInfo } from '../model/athleteConnection';
import { useRootExit } from './useRootExit';

type Phase = 'loading' | 'info' | 'accepting' | 'success' | 'notFound' | 'error';

/** A coach's invitation, for whoever opened its link. */
export function ConnectionAcceptScreen() {
  const token = useRoute<RouteProp<RootRoutes, 'ConnectionAccept'>>().params?.token;
  // A late answer about one link must not stand above the button that accepts the next.
  return <OpenedInvitation key={token} token={token} />;
}

function OpenedInvitation({ token }: { token: string | undefined }) {
  const { t } = useTranslation();
  const colors = useColors();
  const exit = useRootExit();
  const isSignedIn = useStore((state) => state.user !== null);
  const isConfirmed = useIsConfirmed();
  const [ownId] = useState(() => useStore.getState().user?.my_athlete_id ?? undefined);
  // The link may have started the app: until they are read, any profile seems empty.
  const areRecordsThere = useRecordsOf(ownId);
  const [phase, setPhase] = useState<Phase>('loading');
  const [error, setError] = useState('');
  const [invitation, setInvitation] = useState<InvitationInfo | null>(null);
  // As it was before the connection.
  const [earlierProfile, setEarlierProfile] = useState<string>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new language brings nothing new
  useEffect(() => {
    if (areRecordsThere) void load();
  }, [token, areRecordsThere]);

  const fail = (text: string, next: Phase = 'error') => {
    setError(text);
    setPhase(next);
  };

  const load = async () => {
    if (!token) return fail(t('connectionAccept.invalidToken'));
    setPhase('loading');
    logger.info('[ConnectionAcceptScreen] Fetching invitation info');
    try {
      setInvitation(await apiClient.getInvitationInfo(token));
      setEarlierProfile(displacedProfile());
      setPhase('info');
    } catch (failure) {
      logger.error('[ConnectionAcceptScreen] Failed to fetch invitation:', failure);
      const isGone = isApiError(failure) && failure.status === 404;
      // Without an answer nobody knows whether there is one.
      if (isGone) fail(t('connectionAccept.invitationNotFound'));
      else fail(t('common.loadFailed'), 'notFound');
    }
  };

  const acceptLater = () => {
    if (token) useStore.getState().setPendingConnectionToken(token);
    exit();
  };

  const accept = async () => {
    if (!isConfirmed) return acceptLater();
    if (!useStore.getState().isOnline) return fail(t('connectionAccept.offlineError'));
    setPhase('accepting');
    try {
      const { data } = await apiClient.acceptConnectionByToken(token!);
      if (data) useStore.getState().addAthleteConnection(data);
      setPhase('success');
      logger.info('[ConnectionAcceptScreen] Connection accepted successfully');
      void syncManager.forceSync();
    } catch (failure) {
      logger.error('[ConnectionAcceptScreen] Failed to accept connection:', failure);
      fail(whyFailed(failure, 'connectionAccept.acceptFailed'));
    }
  };

  const coachName = invitation?.coach_name ?? '';
  switch (phase) {
    case 'loading':
    case 'accepting':
      return (
        <SignInFrame
          text={t(phase === 'loading' ? 'common.loading' : 'connectionAccept.accepting')}
        >
          <ActivityIndicator size="large" color={colors.textAccent} />
        </SignInFrame>
      );
    case 'info':
      return (
        <SignInFrame
          icon={<AthletesIcon size={44} color={colors.textAccent} />}
          title={t('connectionAccept.title')}
          text={[
            t('connectionAccept.invitationMessage', { coachName }),
            earlierProfile && t('connectionAccept.takesHome', { coachName, name: earlierProfile }),
          ]
            .filter(Boolean)
            .join('\n\n')}
          error={
            isConfirmed
              ? undefined
              : t(isSignedIn ? 'auth.verifyEmail' : 'connectionAccept.loginRequired')
          }
        >
          {invitation && <InvitedAthlete {...invitation} />}
          <ActionButton
            label={t(isSignedIn ? 'connectionAccept.accept' : 'connectionAccept.loginAndAccept')}
            onPress={() => void accept()}
          />
          <ActionButton look="plain" label={t('connectionAccept.decline')} onPress={() => exit()} />
        </SignInFrame>
      );
    case 'success':
      return (
        <SignInFrame
          icon={<IconCircleCheck size={64} color={colors.success} />}
          title={t('connectionAccept.success')}
          text={[
            t('connectionAccept.successMessage', { name: invitation?.athlete_name ?? '' }),
            earlierProfile && t('connectionAccept.earlierProfile', { name: earlierProfile }),
          ]
            .filter(Boolean)
            .join('\n\n')}
        >
          <ActionButton
            label={t('connectionAccept.viewConnections')}
            onPress={() =>
              exit({ tab: 'Settings', params: { screen: 'MyConnections', initial: false } })
            }
          />
          <ActionButton look="plain" label={t('common.goHome')} onPress={() => exit()} />
        </SignInFrame>
      );
    default:
      return (
        <SignInFrame title={t('common.error')} text={error}>
          {phase === 'notFound' && (
            <ActionButton label={t('common.retry')} onPress={() => void load()} />
          )}
          <ActionButton
            look={phase === 'notFound' ? 'plain' : undefined}
            label={t(isSignedIn ? 'common.goHome' : 'connectionAccept.goToLogin')}
            onPress={isSignedIn ? () => exit() : acceptLater}
          />
        </SignInFrame>
      );
  }
}

function InvitedAthlete({ athlete_name, coach_name }: InvitationInfo) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.athlete}>
      <InitialAvatar name={athlete_name} />
      <View style={styles.texts}>
        <Text style={styles.name}>{athlete_name}</Text>
        <Text style={styles.coach}>
          {t('common.labelled', { label: t('myConnections.coach'), value: coach_name })}
        </Text>
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    athlete: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    coach: { ...typography.caption, color: colors.textSecondary },
  }),
);

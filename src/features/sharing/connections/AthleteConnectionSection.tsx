import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { ActionButton } from '@/ui/components/ActionButton';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { AthleteConnection } from '../model/athleteConnection';
import { HeldConnection } from './HeldConnection';
import { InvitationForm } from './InvitationForm';
import { type ProfileConnection, useProfileConnection } from './useProfileConnection';

/** For the owner of a profile: whose account it is linked with, and the way to link one. */
export function AthleteConnectionSection({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const profile = useProfileConnection(athlete.id);
  const { connection, isBusy, secondsToWait } = profile;
  const [isInviting, setIsInviting] = useState(false);
  // Somebody may have been invited meanwhile; the form must not come back after that invitation.
  if (isInviting && connection) setIsInviting(false);
  const invite = async (email: string) => {
    // Whoever has to wait finds the form as it was.
    if (await profile.invite(email)) setIsInviting(false);
  };
  return (
    <View style={styles.column}>
      <View>
        <View style={styles.titleLine}>
          <Text role="heading" aria-level={2} style={styles.title}>
            {t('connection.title')}
          </Text>
          {connection && <StatusBadge {...connection} />}
        </View>
        <Text style={styles.detail}>{t('connection.helperNote')}</Text>
      </View>
      <Present profile={profile} onInvite={() => setIsInviting(true)} />
      {isInviting && (
        <InvitationForm
          athleteEmail={athlete.email ?? ''}
          isBusy={isBusy}
          secondsToWait={secondsToWait}
          onSend={(email) => void invite(email)}
          onClose={() => setIsInviting(false)}
        />
      )}
    </View>
  );
}

function Present({ profile, onInvite }: { profile: ProfileConnection; onInvite: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isOnline = useStore((state) => state.isOnline);
  const { connection, hasFailed, isBusy, load } = profile;
  if (isBusy) return <ActivityIndicator color={colors.textAccent} />;
  if (!isOnline && connection === undefined) {
    return <Text style={styles.text}>{t('sync.offlineFeatureUnavailable')}</Text>;
  }
  if (hasFailed) {
    return (
      <>
        <Text {...spokenAlert} style={styles.text}>
          {t('common.loadFailed')}
        </Text>
        <ActionButton look="choice" label={t('common.retry')} onPress={() => void load()} />
      </>
    );
  }
  if (connection === undefined) return <ActivityIndicator color={colors.textAccent} />;
  if (connection) return <HeldConnection connection={connection} profile={profile} />;
  return (
    <>
      <Text style={styles.text}>{t('connection.notConnected')}</Text>
      <ActionButton look="choice" label={t('connection.inviteToConnect')} onPress={onInvite} />
    </>
  );
}

function StatusBadge({ status, initiated_by }: AthleteConnection) {
  const { t } = useTranslation();
  const colors = useColors();
  if (status === 'accepted') {
    return <TintedBadge text={t('connection.statusConnected')} color={colors.success} />;
  }
  return initiated_by === 'athlete' ? (
    <TintedBadge text={t('connection.statusRequest')} color={colors.info} />
  ) : (
    <TintedBadge text={t('connection.statusPending')} color={colors.warning} />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    titleLine: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.body, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { AthleteConnection } from '../model/athleteConnection';
import { InvitationCode } from './InvitationCode';
import type { ProfileConnection } from './useProfileConnection';

interface Props {
  connection: AthleteConnection;
  profile: ProfileConnection;
}

/** An invitation, a request or a connection, with what the coach can do about it. */
export function HeldConnection({ connection, profile }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const half = [styles.half, useWordRoom(110)];
  const { status, initiated_by, user } = connection;
  if (status === 'pending' && initiated_by === 'coach') {
    return <Invitation connection={connection} profile={profile} />;
  }
  const isRequest = status === 'pending';
  const name = user?.name || user?.email || t('common.unknown');
  return (
    <>
      <View>
        <Text style={styles.text}>
          {t(isRequest ? 'connection.requestFrom' : 'connection.connectedTo', { name })}
        </Text>
        {/* Anybody can choose a name. */}
        {user?.name && user.email && <Text style={styles.detail}>{user.email}</Text>}
      </View>
      {isRequest ? (
        <View style={styles.buttons}>
          <View style={half}>
            <ActionButton
              look="plain"
              label={t('common.reject')}
              onPress={() => void profile.reject()}
            />
          </View>
          <View style={half}>
            <ActionButton label={t('common.approve')} onPress={() => void profile.approve()} />
          </View>
        </View>
      ) : (
        <ActionButton
          look="plain"
          label={t('connection.revokeConnection')}
          onPress={() => void profile.revoke(connection)}
        />
      )}
    </>
  );
}

function Invitation({ connection, profile }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const half = [styles.half, useWordRoom(110)];
  const [isCodeShown, setIsCodeShown] = useState(false);
  const { secondsToWait: seconds, load, cancelInvite, resend } = profile;
  const { invitation_email: email, invitation_token: token } = connection;
  return (
    <>
      <Text style={styles.text}>{t('connection.invitationSentTo', { email })}</Text>
      {token && (
        <ActionButton
          look="choice"
          label={t('connection.showQRCode')}
          onPress={() => setIsCodeShown(true)}
        />
      )}
      <View style={styles.buttons}>
        <View style={half}>
          <ActionButton
            look="plain"
            label={t('connection.cancelInvitation')}
            onPress={() => void cancelInvite()}
          />
        </View>
        <View style={half}>
          <ActionButton
            look="plain"
            disabled={seconds > 0}
            label={seconds > 0 ? t('common.waitSeconds', { seconds }) : t('connection.resend')}
            onPress={() => void resend()}
          />
        </View>
      </View>
      {isCodeShown && token && (
        <InvitationCode
          token={token}
          onClose={() => {
            setIsCodeShown(false);
            // The athlete has probably scanned it.
            void load();
          }}
        />
      )}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    text: { ...typography.body, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    half: { flex: 1 },
  }),
);

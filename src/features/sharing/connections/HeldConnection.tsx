import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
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
        <ButtonRow>
          <ActionButton
            look="plain"
            label={t('common.reject')}
            onPress={() => void profile.reject()}
          />
          <ActionButton label={t('common.approve')} onPress={() => void profile.approve()} />
        </ButtonRow>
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
      <ButtonRow>
        <ActionButton
          look="plain"
          label={t('connection.cancelInvitation')}
          onPress={() => void cancelInvite()}
        />
        <ActionButton
          look="plain"
          disabled={seconds > 0}
          label={seconds > 0 ? t('common.waitSeconds', { seconds }) : t('connection.resend')}
          onPress={() => void resend()}
        />
      </ButtonRow>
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
  }),
);

import IconMail from '@tabler/icons-react-native/IconMail';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { tellFailure } from '@/shared/dialogs';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** Stands in for an empty field. */
  athleteEmail: string;
  isBusy: boolean;
  secondsToWait: number;
  onSend: (email: string) => void;
  onClose: () => void;
}

export function InvitationForm(props: Props) {
  const { athleteEmail, isBusy, secondsToWait: seconds, onSend, onClose } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [text, setText] = useState(athleteEmail);
  const send = () => {
    if (isBusy || seconds > 0) return;
    const email = text.trim() || athleteEmail;
    if (email) onSend(email);
    else tellFailure(t('connection.emailRequired'));
  };
  return (
    <FormModal
      visible
      narrow
      title={t('connection.inviteToConnect')}
      icon={<IconMail color={colors.textAccent} />}
      saveLabel={
        seconds > 0 ? t('common.waitSeconds', { seconds }) : t('connection.sendInvitation')
      }
      saveDisabled={seconds > 0}
      isLoading={isBusy}
      onSave={send}
      onClose={onClose}
    >
      <View style={styles.column}>
        <Text style={styles.text}>{t('connection.inviteDescription')}</Text>
        <FormField
          isEmail
          autoFocus
          label={t('athletes.email')}
          value={text}
          onChangeText={setText}
          onSubmitEditing={send}
        />
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    text: { ...typography.body, color: colors.textSecondary },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { shareText } from '@/platform/shareText';
import { tellSuccess } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { QrCode } from '@/ui/components/QrCode';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { orTell } from '@/ui/orTell';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { inviteLink } from '../links/appLinks';

/** Whoever scans it or opens its link can accept the invitation. */
export function InvitationCode({ token, onClose }: { token: string; onClose: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const url = inviteLink(token);
  const share = () =>
    orTell('[AthleteConnectionSection] Share failed:', 'errors.title', async () => {
      const way = await shareText(t('connection.shareInviteMessage', { url }));
      if (way === 'copied') tellSuccess(t('connection.invitationCopied'));
    });
  return (
    <FormModal
      visible
      narrow
      hideSave
      title={t('connection.scanToConnect')}
      icon={<QRCodeIcon color={colors.textAccent} />}
      onClose={onClose}
      footer={<ActionButton label={t('common.share')} onPress={() => void share()} />}
    >
      <View style={styles.column}>
        <Text style={styles.text}>{t('connection.qrDescription')}</Text>
        <QrCode text={url} size={isTablet ? 250 : 200} />
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.lg },
    text: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
  }),
);

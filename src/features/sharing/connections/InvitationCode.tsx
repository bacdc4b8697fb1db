import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { shareText } from '@/platform/shareText';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { QrCode } from '@/ui/components/QrCode';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { tellFailure } from '../itemShares';
import { inviteLink } from '../links/appLinks';

/** Whoever scans it or opens its link can accept the invitation. */
export function InvitationCode({ token, onClose }: { token: string; onClose: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const url = inviteLink(token);
  const share = async () => {
    try {
      const way = await shareText(t('connection.shareInviteMessage', { url }));
      if (way === 'copied') {
        showDialog({ title: t('common.success'), message: t('connection.invitationCopied') });
      }
    } catch (failure) {
      logger.error('[AthleteConnectionSection] Share failed:', failure);
      tellFailure(t('errors.title'));
    }
  };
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

import IconLink from '@tabler/icons-react-native/IconLink';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { copyText } from '@/platform/copyText';
import { shareText } from '@/platform/shareText';
import { tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { SharePermission } from '@/shared/records';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { QrCode } from '@/ui/components/QrCode';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { createShareCode, isOnlineOrTell } from '../itemShares';
import { generateShareLink } from '../links/appLinks';
import { type ItemToShare, SHARE_CODE_MINUTES, type ShareToken } from '../model/shares';
import { PermissionField } from './PermissionField';

/** Makes a code for the item, which lives no longer than this panel. */
export function ShareQrPanel({ item }: { item: ItemToShare }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [permission, setPermission] = useState<SharePermission>('view');
  const [code, setCode] = useState<ShareToken | null>(null);
  const { isBusy, run } = useOneAtATime();
  const generate = async () => {
    if (!isOnlineOrTell()) return;
    const logLine = '[ShareQrPanel] Failed to generate QR token:';
    await run(logLine, 'share.qrGenerateError', async () => {
      setCode(await createShareCode(item, permission));
      logger.info('[ShareQrPanel] QR token generated', item.type);
    });
  };
  if (code) return <CodeToShow {...code} name={item.itemName} onEnd={() => setCode(null)} />;
  return (
    <View style={styles.column}>
      <Text style={styles.text}>{t('share.qrDescription', { minutes: SHARE_CODE_MINUTES })}</Text>
      <PermissionField permission={permission} onChange={setPermission} />
      <ActionButton
        Icon={QRCodeIcon}
        label={t('share.generateQR')}
        isBusy={isBusy}
        onPress={() => void generate()}
      />
    </View>
  );
}

interface CodeProps extends ShareToken {
  /** The item's. */
  name: string;
  /** The code has expired, or the user wants another. */
  onEnd: () => void;
}

function CodeToShow({ token, expires_at, name, onEnd }: CodeProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const minutes = useMinutesUntil(expires_at);
  const hasExpired = minutes <= 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once is enough
  useEffect(() => {
    if (hasExpired) onEnd();
  }, [hasExpired]);

  const copy = () =>
    orTell('[ShareQrPanel] Copy failed:', 'errors.title', async () => {
      await copyText(token);
      haptics.light();
      tellSuccess(t('share.tokenCopied'));
    });
  const send = () =>
    orTell('[ShareQrPanel] Share failed:', 'errors.title', async () => {
      const message = t('share.shareTokenMessage', { name, token });
      // The link opens the item at once; the code is for whoever types it into the app.
      const way = await shareText(`${message}\n${generateShareLink(token)}`);
      if (way === 'copied') tellSuccess(t('share.tokenCopied'));
    });
  return (
    <View style={styles.column}>
      <View style={styles.frame}>
        <QrCode text={token} />
        <Text style={styles.expiry}>{t('share.expiresIn', { minutes })}</Text>
      </View>
      <Text style={styles.text}>{t('share.qrInstructions')}</Text>
      <ButtonRow>
        <ActionButton look="choice" label={t('share.copyToken')} onPress={() => void copy()} />
        <ActionButton Icon={IconLink} label={t('share.shareLink')} onPress={() => void send()} />
      </ButtonRow>
      <ActionButton look="quiet" label={t('share.newQR')} onPress={onEnd} />
    </View>
  );
}

const MINUTE_MS = 60_000;

/** Begun ones count; follows the clock. */
function useMinutesUntil(instant: string): number {
  const end = Date.parse(instant);
  const [now, setNow] = useState(() => Date.now());
  const minutes = Math.ceil((end - now) / MINUTE_MS);
  useEffect(() => {
    const next = end - (minutes - 1) * MINUTE_MS;
    const timer = setTimeout(() => setNow(Date.now()), next - now);
    return () => clearTimeout(timer);
  }, [end, minutes, now]);
  return minutes;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.lg },
    text: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
    frame: { gap: spacing.sm },
    expiry: { ...typography.caption, textAlign: 'center', color: colors.text },
  }),
);

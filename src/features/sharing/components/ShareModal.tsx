import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import type { SharePermission } from '@/shared/records';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { ShareIcon } from '@/ui/icons/actionIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { rememberRecipient, shareWith } from '../itemShares';
import type { ItemToShare, RecentShareEmail } from '../model/shares';
import { EmailField } from './EmailField';
import { ItemModal } from './ItemModal';
import { PermissionField } from './PermissionField';
import { RecentEmails } from './RecentEmails';
import { ShareQrPanel } from './ShareQrPanel';

interface Props {
  item: ItemToShare;
  onClose: () => void;
}

/** Gives another account access: by its address, or by a code that it scans. */
export function ShareModal({ item, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const recent = useRecentEmails();
  const [mode, setMode] = useState<'email' | 'qr'>('email');
  const [email, setEmail] = useState('');
  const [permission, setPermission] = useState<SharePermission>('view');
  const [isBusy, setIsBusy] = useState(false);
  const share = async () => {
    if (isBusy) return;
    setIsBusy(true);
    const recipient = await shareWith(item, email, permission);
    setIsBusy(false);
    if (!recipient) return;
    void rememberRecipient(recipient);
    onClose();
  };
  return (
    <ItemModal
      onClose={onClose}
      title={t('share.title', { type: t(`share.${item.type}`) })}
      icon={<ShareIcon color={colors.textAccent} />}
      itemName={item.itemName}
      saveLabel={t('share.share')}
      saveDisabled={!email.trim()}
      isLoading={isBusy}
      hideSave={mode === 'qr'}
      onSave={() => void share()}
    >
      <ChoiceRow
        options={[
          { key: 'email', label: t('share.modeEmail') },
          { key: 'qr', label: t('share.modeQr') },
        ]}
        selectedKey={mode}
        onSelect={setMode}
      />
      {mode === 'qr' ? (
        <ShareQrPanel item={item} />
      ) : (
        <>
          <EmailField email={email} onChange={setEmail} onSubmit={() => void share()} />
          <RecentEmails recent={recent} typed={email} onSelect={setEmail} />
          <PermissionField isExplained permission={permission} onChange={setPermission} />
        </>
      )}
    </ItemModal>
  );
}

function useRecentEmails(): RecentShareEmail[] {
  const [recent, setRecent] = useState<RecentShareEmail[]>([]);
  useEffect(() => {
    storage
      .getRecentShareEmails()
      .then(setRecent, (error) =>
        logger.error('[ShareModal] Failed to load recent emails:', error),
      );
  }, []);
  return recent;
}

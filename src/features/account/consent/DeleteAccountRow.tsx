import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { tellSuccess } from '@/shared/dialogs';
import { SettingsRow } from '../components/SettingsRow';
import { AccountDeletionModal } from './AccountDeletionModal';

export function DeleteAccountRow({ description }: { description?: string }) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const tellGoodbye = () => tellSuccess(t('settings.deleteAccountSuccess'));
  return (
    <>
      <SettingsRow
        isDestructive
        title={t('settings.deleteAccount')}
        description={description}
        onPress={() => setIsOpen(true)}
      />
      <AccountDeletionModal
        visible={isOpen}
        onCancel={() => setIsOpen(false)}
        onDeleted={tellGoodbye}
      />
    </>
  );
}

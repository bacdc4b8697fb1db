import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { SharePermission } from '@/shared/records';
import { ActionButton } from '@/ui/components/ActionButton';
import { useColors } from '@/ui/theme/ThemeProvider';
import { shareWith } from '../itemShares';
import type { ItemToShare } from '../model/shares';
import { EmailField } from './EmailField';
import { ItemModal } from './ItemModal';
import { PermissionField } from './PermissionField';

interface Props {
  item: ItemToShare;
  permission: SharePermission;
  onPermission: (permission: SharePermission) => void;
  onClose: () => void;
  onShared: () => void;
}

export function AddUserModal(props: Props) {
  const { item, permission, onPermission, onClose, onShared } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const [email, setEmail] = useState('');
  const [isBusy, setIsBusy] = useState(false);
  const share = async () => {
    if (isBusy) return;
    setIsBusy(true);
    const recipient = await shareWith(item, email, permission);
    setIsBusy(false);
    if (recipient) onShared();
  };
  return (
    <ItemModal
      hideSave
      title={t('share.addUser')}
      icon={<IconUserPlus color={colors.textAccent} />}
      itemName={item.itemName}
      onClose={onClose}
    >
      <EmailField email={email} onChange={setEmail} onSubmit={() => void share()} />
      <PermissionField permission={permission} onChange={onPermission} />
      <ActionButton label={t('share.share')} isBusy={isBusy} onPress={() => void share()} />
    </ItemModal>
  );
}

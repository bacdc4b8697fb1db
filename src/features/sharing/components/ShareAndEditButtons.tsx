import { useTranslation } from 'react-i18next';
import type { RecordAccess } from '@/shared/recordAccess';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { EditIcon, ShareIcon } from '@/ui/icons/actionIcons';

interface Props {
  access: RecordAccess;
  /** The record is on its way out. */
  isGoing?: boolean;
  onShare: () => void;
  onEdit: () => void;
}

/** In the header of a record's own page, for whoever may do it. */
export function ShareAndEditButtons({ access, isGoing, onShare, onEdit }: Props) {
  const { t } = useTranslation();
  return (
    <>
      {access.isOwner && (
        <HeaderButton Icon={ShareIcon} label={t('common.share')} onPress={onShare} />
      )}
      {access.canEdit && (
        <HeaderButton Icon={EditIcon} label={t('common.edit')} isBusy={isGoing} onPress={onEdit} />
      )}
    </>
  );
}

import { useTranslation } from 'react-i18next';
import { EquipmentAssignmentModal } from './EquipmentAssignmentModal';
import { useScanToAttach } from './useScanToAttach';

interface Props {
  athleteId: string;
  isOpen: boolean;
  onClose: () => void;
}

/** What a page about an athlete needs to hand equipment out; only for whoever may edit the athlete. */
export function HandOverModals({ athleteId, isOpen, onClose }: Props) {
  const { t } = useTranslation();
  const { startScan, choice, clearChoice } = useScanToAttach(athleteId);
  const scan = () => {
    onClose();
    startScan();
  };
  return (
    <>
      {isOpen && <EquipmentAssignmentModal athleteId={athleteId} onClose={onClose} onScan={scan} />}
      {choice.length > 0 && (
        <EquipmentAssignmentModal
          athleteId={athleteId}
          onClose={clearChoice}
          restrictToIds={choice.map(({ id }) => id)}
          notice={t('equipment.scanChoice', { count: choice.length })}
        />
      )}
    </>
  );
}

import IconShieldCheck from '@tabler/icons-react-native/IconShieldCheck';
import { useTranslation } from 'react-i18next';
import { FormModal } from '@/ui/components/FormModal';
import { useColors } from '@/ui/theme/ThemeProvider';
import { HealthSharingSettings } from './HealthSharingSettings';

interface Props {
  visible: boolean;
  onClose: () => void;
  athleteId: string;
}

export function HealthSharingModal({ athleteId, ...modal }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      {...modal}
      narrow
      hideSave
      title={t('health.sharing.title')}
      icon={<IconShieldCheck color={colors.textAccent} />}
    >
      <HealthSharingSettings athleteId={athleteId} />
    </FormModal>
  );
}

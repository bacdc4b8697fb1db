import { useNavigation } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FormModal } from '@/ui/components/FormModal';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props {
  title: string;
  /** Behind a button of the header; null while they are being read. */
  settings: ReactNode;
  /** Before the button for the settings. */
  action?: ReactNode;
  children: ReactNode;
}

/** A tool that fills the screen. */
export function ToolScreen({ title, settings, action, children }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation();
  const [areSettingsOpen, setSettingsOpen] = useState(false);
  return (
    <ScreenFrame
      needsNoRecords
      title={title}
      onBack={navigation.goBack}
      actions={
        <>
          {action}
          <HeaderButton
            Icon={SettingsIcon}
            label={t('training.settings')}
            disabled={!settings}
            onPress={() => setSettingsOpen(true)}
          />
        </>
      }
    >
      {children}
      <FormModal
        hideSave
        visible={areSettingsOpen}
        onClose={() => setSettingsOpen(false)}
        title={t('training.settings')}
        icon={<SettingsIcon color={colors.textAccent} />}
      >
        {settings}
      </FormModal>
    </ScreenFrame>
  );
}

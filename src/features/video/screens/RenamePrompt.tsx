import { useTranslation } from 'react-i18next';
import { TextPrompt } from './TextPrompt';

interface Props {
  name: string;
  onSave: (name: string) => void;
  onClose: () => void;
}

export function RenamePrompt({ name, ...answers }: Props) {
  const { t } = useTranslation();
  return (
    <TextPrompt
      title={t('videoAnalyzer.rename')}
      placeholder={t('videoAnalyzer.analysisNamePlaceholder')}
      initialText={name}
      {...answers}
    />
  );
}

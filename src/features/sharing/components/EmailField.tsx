import { useTranslation } from 'react-i18next';
import { FormField } from '@/ui/components/FormField';

interface Props {
  email: string;
  onChange: (email: string) => void;
  onSubmit: () => void;
}

/** With whom an item is shared. */
export function EmailField({ email, onChange, onSubmit }: Props) {
  const { t } = useTranslation();
  return (
    <FormField
      isEmail
      required
      label={t('share.emailLabel')}
      placeholder={t('share.emailPlaceholder')}
      value={email}
      onChangeText={onChange}
      onSubmitEditing={onSubmit}
    />
  );
}

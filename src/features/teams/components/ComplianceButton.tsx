import { type NavigationProp, useNavigation } from '@react-navigation/native';
import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import type { AthletesRoutes } from '@/shared/routes';
import { HeaderButton } from '@/ui/components/HeaderButton';

/** Leads from a report to how the whole squad keeps to its plans. */
export function ComplianceButton({ Icon }: Pick<ComponentProps<typeof HeaderButton>, 'Icon'>) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  return (
    <HeaderButton
      Icon={Icon}
      label={t('teamCompliance.title')}
      onPress={() => navigation.navigate('TeamCompliance')}
    />
  );
}

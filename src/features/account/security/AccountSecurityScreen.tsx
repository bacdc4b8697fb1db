import { useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator } from 'react-native';
import { EmptyState } from '@/ui/components/EmptyState';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useColors } from '@/ui/theme/ThemeProvider';
import { DevicesCard } from './DevicesCard';
import { TwoFactorCard } from './TwoFactorCard';
import { useAccountSecurity } from './useAccountSecurity';

/** Who can get into the account, and from where. */
export function AccountSecurityScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const { goBack } = useNavigation();
  const account = useAccountSecurity();
  const { security, isLoading, load } = account;
  return (
    <ScreenFrame needsNoRecords scrolls title={t('security.title')} onBack={goBack}>
      {security || account.setup ? (
        <>
          <TwoFactorCard account={account} />
          {security && <DevicesCard account={account} devices={security.devices} />}
        </>
      ) : isLoading ? (
        <ActivityIndicator size="large" color={colors.textAccent} />
      ) : (
        <EmptyState
          title={t('security.loadFailed')}
          actionLabel={t('common.retry')}
          onAction={load}
        />
      )}
    </ScreenFrame>
  );
}

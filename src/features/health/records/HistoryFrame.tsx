import { useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { Card } from '@/ui/components/Card';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { HealthConsentRequest } from '../connect/HealthConsentRequest';
import { useWhyNotAsked } from '../visible/useWhyNotAsked';

interface Props {
  athleteId: string;
  title: string;
  /** For those who may add to the list. */
  add?: { label: string; onPress: () => void };
  hasConsent: boolean;
  /** Nothing of the kind is shown to the user. */
  isHidden: boolean;
  children: ReactNode;
}

/** Around an athlete's nights or values: without the right to see them it says what is missing. */
export function HistoryFrame({ athleteId, title, add, hasConsent, isHidden, children }: Props) {
  const { t } = useTranslation();
  const { goBack } = useNavigation();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const whyNotAsked = useWhyNotAsked(athleteId);
  if (!athlete) return <AthleteNotFound />;
  const name = athleteName(athlete);
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={title}
      subtitle={name}
      onBack={goBack}
      actions={add && <HeaderButton Icon={PlusIcon} {...add} />}
    >
      {!hasConsent ? (
        <RefreshableScrollView>
          <Card>
            <HealthConsentRequest athleteId={athleteId} />
          </Card>
        </RefreshableScrollView>
      ) : isHidden ? (
        <EmptyState
          title={t('health.coach.noSharedData')}
          description={t(whyNotAsked ?? 'health.coach.requestAccessInfo', { name })}
        />
      ) : (
        children
      )}
    </ScreenFrame>
  );
}

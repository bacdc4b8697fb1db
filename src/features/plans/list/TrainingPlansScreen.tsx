import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconCalendarWeek from '@tabler/icons-react-native/IconCalendarWeek';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { showDialog } from '@/shared/dialogs';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { FloatingButton } from '@/ui/components/FloatingButton';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { OfflineBadge } from '@/ui/components/OfflineBadge';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SearchableList } from '@/ui/components/SearchableList';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { TrainingPlan } from '../model/trainingPlan';
import { listedPlans, searchPlans } from './listedPlans';
import { PlanCard } from './PlanCard';

/** The plans of one athlete, or without one the templates that a coach gives to athletes. */
export function TrainingPlansScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const athleteId = useRoute<RouteProp<AthletesRoutes, 'TrainingPlans'>>().params?.athleteId;
  const athlete = useStore((state) => athleteId && rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOnline = useStore((state) => state.isOnline);
  const { isTablet } = useResponsive();
  const all = useSeenState((state) => state.trainingPlans);
  const plans = useMemo(() => listedPlans(all, athleteId), [all, athleteId]);
  const [search, setSearch] = useState('');
  const { notice, ...refresh } = useRefresh();
  const open = useCallback(
    (planId: string) => navigation.navigate('TrainingPlanDetail', { planId }),
    [navigation],
  );
  const renderPlan = useCallback(
    (plan: TrainingPlan) => <PlanCard plan={plan} onPress={open} />,
    [open],
  );
  const create = () => navigation.navigate('CreateTrainingPlan', {});
  const offerNew = () =>
    showDialog({
      title: t('trainingPlans.newPlan'),
      buttons: [
        { text: t('trainingPlans.createNew'), onPress: create },
        {
          text: t('trainingPlans.browseTemplates'),
          onPress: () => navigation.navigate('TrainingPlanTemplates'),
        },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  if (athleteId && !athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      title={t(athleteId ? 'trainingPlans.assignedPlansTitle' : 'trainingPlans.title')}
      subtitle={athlete ? athleteName(athlete) : undefined}
      needsNoRecords
      onBack={navigation.goBack}
      actions={
        <>
          {/* On phones the tab bar says it right below, and the title needs the room. */}
          {!isOnline && isTablet && <OfflineBadge />}
          <HeaderButton
            Icon={IconCalendarWeek}
            label={t('trainingPlans.roster.title')}
            onPress={() => navigation.navigate('RosterWeek')}
          />
        </>
      }
    >
      <RefreshFailedNotice {...notice} />
      {plans.length === 0 ? (
        <NoPlans onCreate={athleteId ? undefined : create} />
      ) : (
        <SearchableList
          {...refresh}
          items={searchPlans(plans, search)}
          search={search}
          onSearch={setSearch}
          placeholder={t('trainingPlans.searchPlans')}
          emptyText={t('common.noResults')}
          renderItem={renderPlan}
          hasFloatingButton={!athleteId}
        />
      )}
      {!athleteId && (
        <FloatingButton Icon={PlusIcon} label={t('trainingPlans.newPlan')} onPress={offerNew} />
      )}
    </ScreenFrame>
  );
}

/** Where plans can be made it offers to. */
function NoPlans({ onCreate }: { onCreate?: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const icon = <CalendarIcon size={64} color={colors.textSecondary} />;
  return onCreate ? (
    <EmptyState
      icon={icon}
      title={t('trainingPlans.noPlans')}
      description={t('trainingPlans.noPlansDescription')}
      actionLabel={t('trainingPlans.createPlan')}
      onAction={onCreate}
    />
  ) : (
    <EmptyState
      icon={icon}
      title={t('trainingPlans.noAssignedPlans')}
      description={t('trainingPlans.noAssignedPlansDescription')}
    />
  );
}

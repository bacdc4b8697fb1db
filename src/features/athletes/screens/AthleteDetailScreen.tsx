/*
 * Shows one athlete as a single scrolling column of cards, with sharing and editing in the header.
 * The route's athleteId is the key to it all: the athlete row, the permissions and the plans are
 * looked up from it in the store, so the screen follows changes made elsewhere. One sharing object
 * feeds the share button, the fold that lists who has access, and the dialog. ActivePlan does its
 * own lookup and navigation, and leaves no gap in the column when there is no plan.
 */
import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AvailabilityRow } from '@/features/health/availability/AvailabilityRow';
import { SharedHealth } from '@/features/health/coach/SharedHealth';
import { selectActivePlan } from '@/features/plans/model/activePlan';
import { ActivePlanCard } from '@/features/plans/progress/ActivePlanCard';
import { ShareAndEditButtons } from '@/features/sharing/components/ShareAndEditButtons';
import { SharedUsersFold } from '@/features/sharing/components/SharedUsersFold';
import { ShareModal } from '@/features/sharing/components/ShareModal';
import { AthleteConnectionSection } from '@/features/sharing/connections/AthleteConnectionSection';
import { useItemSharing } from '@/features/sharing/useItemSharing';
import type { AthletesRoutes } from '@/shared/routes';
import { Card } from '@/ui/components/Card';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { spacing } from '@/ui/theme/tokens';
import { mayShareAthlete, useAthletePermissions } from '../athletePermissions';
import { AthleteManagement } from '../components/AthleteManagement';
import { AthleteNotFound } from '../components/AthleteNotFound';
import { AthleteProfileCard } from '../components/AthleteProfileCard';
import { AthleteSections } from '../components/AthleteSections';
import { ReadOnlyBadge } from '../components/ReadOnlyBadge';
import { athleteName } from '../model/athleteName';

/** Everything about one athlete begins here. */
export function AthleteDetailScreen() {
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { athleteId, isAsked } = useRoute<RouteProp<AthletesRoutes, 'AthleteDetail'>>().params;
  // Undefined when no row has this id, for instance once the athlete has been deleted while the
  // screen is open.
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const { canEdit, isOwner } = useAthletePermissions(athleteId);
  // Sharing has its own rule, apart from canEdit: this value goes into useItemSharing, while
  // canEdit goes to the header buttons.
  const mayShare = useStore((state) => mayShareAthlete(state, athleteId));
  // Built before the check for a missing athlete, because the hook below needs an item on every
  // render. The name is then an empty string.
  const item = {
    type: 'athlete',
    itemId: athleteId,
    itemName: athlete ? athleteName(athlete) : '',
  } as const;
  const sharing = useItemSharing(item, { isOwner, canEdit: mayShare });
  // This return has to stay below the hooks. Above them, a deleted athlete would change the number
  // of hooks between two renders, which React does not allow.
  if (!athlete) return <AthleteNotFound />;
  // False unless the viewer owns an athlete who is neither a guest nor the viewer. The JSX below
  // relies on that, since React renders nothing for false.
  const connection = isOwner && !athlete.is_guest && !athlete.is_me && (
    <AthleteConnectionSection athlete={athlete} />
  );
  // The connection section appears in one place at a time: with isAsked it gets a card right below
  // the profile, otherwise it sits inside the access fold. An owner sees that fold for a guest
  // too, but then without the connection.
  return (
    <ScreenFrame
      athleteId={athleteId}
      scrolls
      onBack={navigation.goBack}
      actions={
        <>
          <ReadOnlyBadge athleteId={athleteId} />
          <ShareAndEditButtons
            access={{ isOwner, canEdit }}
            onShare={sharing.onSharePress}
            onEdit={() => navigation.navigate('AthleteForm', { athleteId })}
          />
        </>
      }
    >
      <View style={styles.column}>
        <AthleteProfileCard athlete={athlete} />
        {isAsked && connection && <Card>{connection}</Card>}
        <AvailabilityRow
          isCard
          athleteId={athleteId}
          onPress={() => navigation.navigate('Availability', { athleteId })}
        />
        <ActivePlan athleteId={athleteId} />
        <AthleteSections athleteId={athleteId} />
        {(isOwner || !athlete.is_guest) && (
          <SharedUsersFold sectionId="athleteDetail.access" {...sharing.fold}>
            {!isAsked && connection}
          </SharedUsersFold>
        )}
        {!athlete.is_guest && <SharedHealth athlete={athlete} />}
        {isOwner && <AthleteManagement athlete={athlete} />}
      </View>
      {sharing.isDialogOpen && <ShareModal {...sharing.dialog} />}
    </ScreenFrame>
  );
}

function ActivePlan({ athleteId }: { athleteId: string }) {
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const plans = useSeenState((state) => rowsBy(state.trainingPlans, 'athlete_id', athleteId));
  // The day comes from a hook, so the choice of plan depends on the current date as well as on the
  // stored plans.
  const plan = selectActivePlan(plans, athleteId, useToday());
  if (!plan) return null;
  const open = () => navigation.navigate('PlanProgress', { planId: plan.id, athleteId });
  return <ActivePlanCard plan={plan} onPress={open} />;
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});

import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { UnifiedCalendarView } from './calendar/UnifiedCalendarView';
import { PlanOverview } from './detail/PlanOverview';
import { WeekCard } from './detail/WeekCard';
import { PlanCard } from './list/PlanCard';
import { ActivePlanCard } from './progress/ActivePlanCard';
import { PlanTimeline } from './progress/PlanTimeline';
import { ProgressCard } from './progress/ProgressCard';

const Stack = createNativeStackNavigator<{ Plan: undefined }>();
const athlete = makeAthlete();
const today = toDateString(new Date());
const start = toDateString(addDays(new Date(), -7));
const week = makeTrainingWeek({
  week_number: 1,
  plannedSessions: [1, 2, 3, 4, 5, 6, 7].map((day_of_week) =>
    makePlannedSession({ id: `${day_of_week}`, day_of_week }),
  ),
});
const plan = makeTrainingPlan({
  ...{ athlete_id: athlete.id, status: 'active', is_template: false, weeks: [week] },
  ...{ start_date: start, created_at: `${start}T00:00:00.000Z` },
});

beforeEach(startAnew);

test.each([
  ['0%, 0/7 and missed', false],
  ['nothing', true],
])('pages of a plan without logs say %s while they are withheld: %s', async (_, is_withheld) => {
  appStore.setState({ athletes: [{ ...athlete, is_withheld }], trainingPlans: [plan] });
  const nothing = () => {};
  const pages = (
    <>
      <PlanOverview plan={plan} />
      <PlanCard plan={plan} onPress={nothing} />
      <ActivePlanCard plan={plan} onPress={nothing} />
      <ProgressCard plan={plan} />
      <PlanTimeline plan={plan} onPress={nothing} />
      <WeekCard
        {...{ plan, week, isCurrent: false, isOpen: true }}
        {...{ onToggle: nothing, onOpenSession: nothing }}
      />
      <UnifiedCalendarView athleteId={athlete.id} selectedDate={today} onSelectDate={nothing} />
    </>
  );
  await renderInApp(
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Plan">{() => pages}</Stack.Screen>
      </Stack.Navigator>
    </NavigationContainer>,
  );
  const count = (found: unknown[]) => found.length > 0;
  expect([
    screen.queryAllByText('0%').length,
    count(screen.queryAllByText('0/7')),
    count(screen.queryAllByRole('button', { name: /, Missed,/ })),
    count(screen.queryAllByRole('button', { name: /Missed$/ })),
    count(screen.queryAllByRole('img', { name: 'Nothing logged' })),
  ]).toEqual(is_withheld ? [0, false, false, false, false] : [4, true, true, true, true]);
});

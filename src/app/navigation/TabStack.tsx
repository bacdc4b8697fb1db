/*
 * Builds the native stack of one tab from that tab's list of route names, pairing each name with
 * its component from `screens`. A `ScreenScene` keyed by `recordOf(route)` wraps each screen, so a
 * changed key mounts the scene afresh.
 */
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { coverLastPress } from '@/platform/coverLastPress';
import { type ScreenRoutes, tabScreens } from '@/shared/routes';
import { recordOf, ScreenScene } from './ScreenScene';
import { screens } from './screens';
import { useStackOptions } from './useStackOptions';

const Stack = createNativeStackNavigator<ScreenRoutes>();

/** One that is open keeps what was typed in it: another record opens a form of its own above it. */
const forms: ReadonlySet<keyof ScreenRoutes> = new Set([
  'AthleteForm',
  'EventForm',
  'DiaryEntryForm',
  'DiaryTemplateForm',
  'CreateTrainingPlan',
  'Availability',
]);
/**
 * Two openings count as the same form when their params serialise alike: no params give `{}`, `{
 * id: '7' }` gives `{"id":"7"}`. The order of the keys counts too.
 */
const idOfForm = ({ params }: { params?: object }) => JSON.stringify(params ?? {});

export function TabStack({ tab }: { tab: keyof typeof tabScreens }) {
  return (
    <Stack.Navigator
      screenOptions={useStackOptions()}
      screenListeners={{ state: coverLastPress }}
      screenLayout={({ route, children }) => (
        <ScreenScene key={recordOf(route)}>{children}</ScreenScene>
      )}
    >
      {tabScreens[tab].map((name) => (
        <Stack.Screen
          key={name}
          name={name}
          component={screens[name]}
          getId={forms.has(name) ? idOfForm : undefined}
        />
      ))}
    </Stack.Navigator>
  );
}

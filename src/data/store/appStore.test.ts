import { storage } from '@/data/storage/storage';
import {
  makeAthlete,
  makeAthleteEquipment,
  makeAthleteTeam,
  makeBbtReading,
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeDiaryEntryShootingSession,
  makeEquipment,
  makeEquipmentMaintenance,
  makeEvent,
  makeEventAthlete,
  makeFemaleCycle,
  makePlanCompletion,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeTrainingPlan,
  makeZeroingCell,
  makeZeroingGroup,
} from '@/testing/factories';
import { appStore, type StoreState } from './appStore';

const initial = appStore.getInitialState();
const fields = (Object.keys(initial) as (keyof StoreState)[]).filter(
  (field) => typeof initial[field] !== 'function',
);
const told = jest.fn();

beforeEach(() => {
  appStore.setState(initial, true);
  told.mockClear();
});
const stopListening = appStore.subscribe(told);
afterAll(stopListening);

test('a sign-out resets everything but this, in one change, and only once', () => {
  const used = Object.fromEntries(fields.map((field) => [field, { usedAs: field }]));
  appStore.setState(used);
  told.mockClear();
  appStore.getState().logout();
  const state = appStore.getState();
  const kept = fields.filter((field) => Object.is(state[field], used[field]));
  expect([...kept].sort()).toEqual([
    'areRecordsLoaded',
    'countdownDuration',
    'externalAnalysis',
    'failedPhotoUploads',
    'healthSyncStatus',
    'isHealthSyncing',
    'isOnline',
    'isSyncing',
    'lastSyncAt',
    'lastSyncErrorMessage',
    'ledPanelBrightness',
    'loadedAthletes',
    'needsSetupWizard',
    'offlineOnlyMode',
    'pendingChangesWarning',
    'pendingConnectionToken',
    'pendingConsentRequest',
    'pendingConsentUpdates',
    'pendingScannedBarcode',
    'pendingScannedEquipmentIds',
    'pendingScannedSerial',
    'recentAthletes',
    'sessionLibrary',
    'sessionLibraryDeletes',
    'showReConsentModal',
    'storageCorrupted',
    'suppressedConsentPrompts',
  ]);
  for (const field of fields) {
    if (!kept.includes(field)) expect([field, state[field]]).toEqual([field, initial[field]]);
  }
  appStore.getState().logout();
  expect(told).toHaveBeenCalledTimes(1);
});

const share = { id: 'share', shared_with_user_id: 'somebody', permission: 'view' as const };
const { athlete_id } = makeShootingSession();

/** Records that hang together, as the factories make them. */
const squad = {
  athletes: makeAthlete(),
  athleteShares: { ...share, athlete_id },
  athleteTeams: makeAthleteTeam(),
  teams: makeTeam(),
  teamShares: { ...share, team_id: makeTeam().id },
  events: makeEvent(),
  eventAthletes: makeEventAthlete(),
  eventShares: { ...share, event_id: makeEvent().id },
  zeroingGroups: makeZeroingGroup(),
  zeroingCells: makeZeroingCell(),
  equipment: makeEquipment(),
  equipmentShares: { ...share, equipment_id: makeEquipment().id },
  equipmentMaintenance: makeEquipmentMaintenance(),
  athleteEquipment: makeAthleteEquipment(),
  shootingSessions: makeShootingSession(),
  shots: makeShot(),
  diaryEntries: makeDiaryEntry(),
  diaryActivities: makeDiaryActivity(),
  diaryEntryShootingSessions: makeDiaryEntryShootingSession(),
  trainingPlans: makeTrainingPlan(),
  planCompletions: makePlanCompletion(),
  dailySleeps: makeDailySleep(),
  femaleCycles: makeFemaleCycle(),
  femaleCycleBbtReadings: makeBbtReading(),
};
type ListName = keyof typeof squad;
const listNames = Object.keys(squad) as ListName[];

/** The same record of another squad. */
function elsewhere<Row extends object>(row: Row): Row {
  const isId = (field: string) => field === 'id' || field.endsWith('_id');
  return Object.fromEntries(
    Object.entries(row).map(([field, value]) => [field, isId(field) ? `other ${value}` : value]),
  ) as Row;
}

function showSquads(): void {
  const lists = listNames.map((name) => [name, [elsewhere(squad[name]), squad[name]]]);
  appStore.setState(Object.fromEntries(lists));
  told.mockClear();
}

test.each<{ action: keyof StoreState; of: ListName; drops: ListName[] }>([
  {
    action: 'deleteAthlete',
    of: 'athletes',
    drops: ['athletes', 'athleteShares', 'athleteTeams', 'eventAthletes', 'athleteEquipment'],
  },
  { action: 'removeAthleteSharesByAthleteId', of: 'athletes', drops: ['athleteShares'] },
  { action: 'deleteTeam', of: 'teams', drops: ['athleteTeams', 'teams', 'teamShares'] },
  { action: 'deleteEvent', of: 'events', drops: ['events', 'eventAthletes', 'eventShares'] },
  { action: 'removeEventAthlete', of: 'eventAthletes', drops: ['eventAthletes'] },
  { action: 'deleteZeroingGroup', of: 'zeroingGroups', drops: ['zeroingGroups', 'zeroingCells'] },
  {
    action: 'deleteEquipment',
    of: 'equipment',
    drops: ['equipment', 'equipmentMaintenance', 'athleteEquipment'],
  },
  {
    action: 'deleteShootingSession',
    of: 'shootingSessions',
    drops: ['shootingSessions', 'shots', 'diaryEntryShootingSessions'],
  },
  {
    action: 'deleteDiaryEntry',
    of: 'diaryEntries',
    drops: ['diaryEntries', 'diaryActivities', 'diaryEntryShootingSessions'],
  },
  {
    action: 'deleteTrainingPlan',
    of: 'trainingPlans',
    drops: ['trainingPlans', 'planCompletions'],
  },
])('$action drops $drops in one change', ({ action, of, drops }) => {
  showSquads();
  const run = appStore.getState()[action] as (id: string) => void;
  run('unknown');
  expect(told).not.toHaveBeenCalled();
  run(squad[of].id);
  expect(told).toHaveBeenCalledTimes(1);
  const state = appStore.getState();
  for (const name of listNames) {
    const others = [elsewhere(squad[name])];
    expect([name, state[name]]).toEqual([
      name,
      drops.includes(name) ? others : [...others, squad[name]],
    ]);
  }
});

const panel = { id: 'panel', isKnownPanel: true, serviceUuids: null, manufacturerData: null };
const [plannedSession] = makeTrainingPlan().weeks![0]!.plannedSessions!;

test.each<{ action: string; run: (state: StoreState) => void }>([
  { action: 'saving what stands there', run: (s) => s.updateAthlete(athlete_id, { height: 170 }) },
  { action: 'loading the same rows', run: (s) => s.setShots([...s.shots]) },
  { action: 'emptying an empty list', run: (s) => s.setSyncConflicts([]) },
  { action: 'saving no shots', run: (s) => s.updateShotsForSession('unknown', []) },
  { action: 'editing no sessions', run: (s) => s.updateShootingSessions([], { notes: 'windy' }) },
  { action: 'deleting no sessions', run: (s) => s.deleteShootingSessions([]) },
  {
    action: 'moving a session to a week that the plan lacks',
    run: (s) => s.reschedulePlannedSession(squad.trainingPlans.id, plannedSession!.id, 9, 1),
  },
  { action: 'folding a folded section', run: (s) => s.setSectionCollapsed('rifles', true) },
  { action: 'clearing no errors', run: (s) => s.clearHealthSyncErrors() },
  { action: 'forgetting an unknown cycle', run: (s) => s.clearCycleDataForAthlete('unknown') },
  { action: 'dropping an unknown connection', run: (s) => s.removeAthleteConnection('unknown') },
  { action: 'finding a panel again', run: (s) => s.addDiscoveredDevice(panel) },
])('$action tells nobody', ({ run }) => {
  showSquads();
  appStore.getState().setSectionCollapsed('rifles', true);
  appStore.getState().addDiscoveredDevice(panel);
  const before = appStore.getState();
  run(before);
  expect(appStore.getState()).toBe(before);
});

test('one other row among many is a change', () => {
  showSquads();
  const [first, ...others] = appStore.getState().shots;
  appStore.getState().setShots([{ ...first! }, ...others]);
  expect(told).toHaveBeenCalledTimes(1);
});

test('the storage reports a full queue and damage', () => {
  appStore.getState().setPendingChangesCount(799);
  expect(appStore.getState().pendingChangesWarning).toBe(false);
  storage.listeners.queueNearlyFull();
  storage.listeners.corrupted();
  expect(appStore.getState()).toMatchObject({
    pendingChangesWarning: true,
    storageCorrupted: true,
  });
});

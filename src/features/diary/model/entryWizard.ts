import { toDateString, toTimeString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import type { ActivityType, ZoneSplit } from './diaryActivity';
import {
  type EnteredActivity,
  emptyActivity,
  finishEntered,
  measuresOf,
  withZones,
} from './enteredActivity';
import { emptyKmSegments, resizeKmSegments } from './kmSegments';
import type { PlanStatuses } from './plannedCheckIns';
import { presentTimeOn } from './presentTimeOn';
import type { DiaryWizardActivity, DiaryWizardResult } from './wizardResult';

export type DiaryWizardStep = 'activity' | 'metrics' | 'segments' | 'weather' | 'feelings' | 'plan';

/** What is asked about the whole entry. */
type Answers = Omit<DiaryWizardResult, 'entryId' | 'activities' | 'planCheckIns'> & {
  planStatuses: PlanStatuses;
};

/** The optional steps, by the user's settings. */
export interface WizardSettings {
  asksForConditions: boolean;
  asksForKilometres: boolean;
}

interface DiaryWizardState {
  settings: WizardSettings;
  entryId: string;
  /** The way here; the last one is shown. */
  path: readonly DiaryWizardStep[];
  /** Those before the one that is being entered. */
  added: readonly DiaryWizardActivity[];
  activity: EnteredActivity;
  /** What was entered before the user went back to the types: the same type brings it again. */
  laidAside?: EnteredActivity;
  /** One was taken over, or the user wants none. */
  hidesWorkouts?: boolean;
  /** It holds on whichever day is picked after it. */
  isTimePicked?: boolean;
  answers: Answers;
}

export type DiaryWizardAction =
  | { type: 'pickType'; activityType: ActivityType }
  /** All of it comes from elsewhere, as a watch's workout. */
  | { type: 'prefill'; activity: EnteredActivity; startedAt: Date }
  | { type: 'hideWorkouts' }
  | { type: 'enter'; changes: Partial<EnteredActivity> }
  | { type: 'enterZones'; splits: ZoneSplit[] }
  | { type: 'answer'; changes: Partial<Answers> }
  | { type: 'pickDay'; entryDate: string }
  | { type: 'pickTime'; entryTime: string }
  | { type: 'addAnother' }
  | { type: 'openConditions' }
  | { type: 'next' }
  | { type: 'back' }
  /** What was entered before the phone closed the app or its tab. */
  | { type: 'restore'; state: DiaryWizardState };

/** Until it is picked, another day has no time. */
const momentOn = (entryDate: string, now?: Date) => ({
  entryDate,
  entryTime: presentTimeOn(entryDate, now) ?? '',
});

export function startWizard(settings: WizardSettings, now = new Date()): DiaryWizardState {
  return {
    settings,
    entryId: generateId(),
    path: ['activity'],
    added: [],
    activity: emptyActivity(),
    answers: {
      ...momentOn(toDateString(now), now),
      mood: null,
      energy: null,
      notes: '',
      weather: null,
      temperatureC: null,
      humidityPercent: null,
      planStatuses: {},
    },
  };
}

export function entryWizard(state: DiaryWizardState, action: DiaryWizardAction): DiaryWizardState {
  const { path, activity, laidAside, answers } = state;
  switch (action.type) {
    case 'pickType': {
      const { activityType } = action;
      const isSame = laidAside?.activityType === activityType;
      const entered = isSame ? laidAside : { ...emptyActivity(), activityType };
      const picked = { ...state, activity: entered, laidAside: undefined };
      // A day of rest has no measures.
      return activityType === 'rest' ? leaveActivity(picked) : goTo(picked, 'metrics');
    }
    case 'prefill': {
      const entryTime = state.isTimePicked ? answers.entryTime : toTimeString(action.startedAt);
      const prefilled = { ...state, activity: action.activity, answers: { ...answers, entryTime } };
      return goTo({ ...prefilled, laidAside: undefined, hidesWorkouts: true }, 'metrics');
    }
    case 'hideWorkouts':
      return { ...state, hidesWorkouts: true };
    case 'enter':
      return { ...state, activity: { ...activity, ...action.changes } };
    case 'enterZones':
      return { ...state, activity: { ...activity, ...withZones(activity, action.splits) } };
    case 'answer':
      return { ...state, answers: { ...answers, ...action.changes } };
    case 'pickDay': {
      const { entryDate } = action;
      const keepsTime = state.isTimePicked || entryDate === answers.entryDate;
      return {
        ...state,
        answers: { ...answers, ...(keepsTime ? { entryDate } : momentOn(entryDate)) },
      };
    }
    case 'pickTime': {
      const { entryTime } = action;
      return { ...state, isTimePicked: true, answers: { ...answers, entryTime } };
    }
    case 'addAnother':
      return {
        ...state,
        path: ['activity'],
        added: activitiesIn(state),
        activity: emptyActivity(),
        laidAside: undefined,
      };
    case 'restore':
      return { ...action.state, settings: state.settings };
    case 'openConditions':
      return goTo(state, 'weather');
    case 'next':
      return goOn(state);
    case 'back': {
      if (path.length === 1) return state;
      const before = { ...state, path: path.slice(0, -1) };
      if (currentStep(before) !== 'activity') return before;
      const hidesWorkouts = state.hidesWorkouts && !activity.healthSourceId;
      return { ...before, activity: emptyActivity(), laidAside: activity, hidesWorkouts };
    }
  }
}

export const currentStep = ({ path }: Pick<DiaryWizardState, 'path'>) => path.at(-1)!;

/** With the one that is being entered, once it has a type. */
export function activitiesIn({ added, activity }: DiaryWizardState): DiaryWizardActivity[] {
  const { activityType } = activity;
  return activityType ? [...added, finishEntered({ ...activity, activityType })] : [...added];
}

/** For the full form: also what was entered before the user went back to the types, but no second type without more. */
export function toldIn(state: DiaryWizardState): DiaryWizardActivity[] {
  const { added, activity, laidAside = activity } = state;
  const { id: _, activityType: __, ...measures } = laidAside;
  const isTold = added.length === 0 || Object.values(measures).some((value) => value !== null);
  return activitiesIn({ ...state, activity: isTold ? laidAside : activity });
}

/** What would be lost if the wizard were closed: a type or a moment that was only looked at is nothing. */
export const enteredIn = ({ added, activity, laidAside, answers }: DiaryWizardState) => ({
  added,
  answers: { ...answers, entryDate: undefined, entryTime: undefined },
  measures: { ...(laidAside ?? activity), id: undefined, activityType: undefined },
});

/** The entry's day is one of rest when it begins with that. */
export const isRestDay = ([first]: readonly DiaryWizardActivity[]) =>
  first?.activityType === 'rest';

function goOn(state: DiaryWizardState): DiaryWizardState {
  const { path, settings, activity } = state;
  switch (currentStep(state)) {
    case 'metrics': {
      const { distanceKm, kmSegments } = activity;
      if (!settings.asksForKilometres || !measuresOf(activity).showDistance || !distanceKm) {
        return leaveActivity(state);
      }
      const segments = kmSegments?.length
        ? resizeKmSegments(kmSegments, distanceKm)
        : emptyKmSegments(distanceKm);
      return goTo({ ...state, activity: { ...activity, kmSegments: segments } }, 'segments');
    }
    case 'weather':
      // It may have been opened from there.
      return path.at(-2) === 'feelings'
        ? { ...state, path: path.slice(0, -1) }
        : goTo(state, 'feelings');
    case 'feelings':
      return goTo(state, 'plan');
    case 'plan':
      return state;
    default:
      return leaveActivity(state);
  }
}

const goTo = (state: DiaryWizardState, step: DiaryWizardStep): DiaryWizardState => ({
  ...state,
  path: [...state.path, step],
});

const leaveActivity = (state: DiaryWizardState) =>
  goTo(state, state.settings.asksForConditions ? 'weather' : 'feelings');

/** How many steps there are, and the current one from 0. What can be asked in between counts as none. */
export function wizardProgress(state: DiaryWizardState, hasPlan: boolean) {
  const feelings = state.activity.activityType === 'rest' ? 1 : 2;
  const count = feelings + (hasPlan ? 2 : 1);
  const step = currentStep(state);
  if (step === 'activity') return { count, current: 0 };
  if (step === 'plan') return { count, current: count - 1 };
  return { count, current: state.path.includes('feelings') ? feelings : feelings - 1 };
}

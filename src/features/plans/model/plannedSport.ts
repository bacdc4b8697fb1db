import type { ActivityType } from '@/features/diary/model/diaryActivity';
import { getActivityTypeForSession } from './activityTypeForSession';
import type { PlannedSession } from './trainingPlan';

const anySport = /^(endurance_|recovery_active$|race$|test$)/;

/**
 * What coaches write in the app's languages. The first one found decides: "Langlauf" is no run, and neither
 * are "skills", a lap ("Runde") or yoga ("Joga") a sport of ours.
 */
const sportsInTitles: [words: RegExp, type: ActivityType][] = [
  [/roller|kolečkov|nartorol|ski-roue/i, 'roller_skiing'],
  [/\bski(?!ll|p)|langlauf|lyž|běžk|\bnart|narciar/i, 'skiing'],
  [/\brun(?!d)|\bjog(?!a)|lauf|\bběh|\bbieg|footing|course à pied/i, 'running'],
  [/\bbik(e|ing)|cycling|cyklist|\bkol[oe]\b|\brad|vélo|rower/i, 'cycling'],
  [/swim|schwimm|plav|pływ|natation/i, 'swimming'],
];

type Planned = Pick<PlannedSession, 'session_type' | 'title'>;

/** Null where any sport will do: the types of endurance, races and tests name none, but their titles may. */
function plannedSport({ session_type, title }: Planned): ActivityType | null {
  if (!anySport.test(session_type)) return getActivityTypeForSession(session_type);
  return sportsInTitles.find(([words]) => words.test(title ?? ''))?.[1] ?? null;
}

export const activityTypeOfSession = (session: Planned): ActivityType =>
  plannedSport(session) ?? getActivityTypeForSession(session.session_type);

const noSport: ActivityType[] = ['shooting', 'strength', 'rest', 'other'];

/** Whether an activity can be what was planned. Who plans skiing for the summer means roller skis. */
export function fitsSession(type: ActivityType, session: Planned): boolean {
  const sport = plannedSport(session);
  if (!sport) return !noSport.includes(type);
  return type === sport || (type === 'roller_skiing' && sport === 'skiing');
}

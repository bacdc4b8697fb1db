import { isTrainedStatus, type PlanCompletion } from './planCompletion';
import { type CompletionLookup, type DayTest, isRestSession } from './planProgress';
import type { PlannedSession } from './trainingPlan';

/** How well planned training was carried out; "unplanned" may only come from the server. */
export type ComplianceStatus =
  'completed' | 'partial' | 'off' | 'missed' | 'excused' | 'unplanned' | 'pending';

export const COMPLIANCE_COLORS: Record<ComplianceStatus, string> = {
  completed: '#10B981',
  partial: '#F59E0B',
  off: '#F97316',
  missed: '#EF4444',
  excused: '#9CA3AF',
  unplanned: '#9CA3AF',
  pending: '#6B7280',
};

/** Of several sessions the one that ranks highest decides. */
export const COMPLIANCE_SEVERITY: Record<ComplianceStatus, number> = {
  excused: 0,
  unplanned: 0,
  completed: 1,
  pending: 2,
  partial: 3,
  off: 4,
  missed: 5,
};

export function complianceLabelKey<Status extends ComplianceStatus>(status: Status) {
  return `trainingPlans.compliance.${status}` as const;
}

type Planned = Pick<PlannedSession, 'session_type' | 'distance_km' | 'duration_minutes'>;
type Logged = Pick<PlanCompletion, 'status' | 'actual_distance_km' | 'actual_duration_minutes'>;

/** What the day that a session lies on says about it. */
export interface SessionDay {
  isPast: boolean;
  /** As `excusedDays` has it. */
  isExcused: boolean;
}

/** Nothing is missed on a day that isn't known. */
export const sessionDay = (
  day: string | null | undefined,
  today: string,
  isExcusedDay: DayTest,
): SessionDay => ({
  isPast: Boolean(day) && day! < today,
  isExcused: Boolean(day) && isExcusedDay(day!),
});

/** Of the day it is enough to say whether it is past, where nobody is excused. */
export function getSessionCompliance(
  session: Planned,
  completion: Logged | null | undefined,
  day: SessionDay | boolean,
): ComplianceStatus {
  const { isPast, isExcused } = typeof day === 'object' ? day : { isPast: day, isExcused: false };
  const missed = isExcused ? 'excused' : 'missed';
  if (isRestSession(session.session_type)) return isPast ? 'completed' : 'pending';
  if (!completion || completion.status === 'pending') return isPast ? missed : 'pending';
  if (completion.status === 'skipped') return missed;
  if (completion.status === 'rescheduled') return 'pending';
  const measure = measureOf(session, completion);
  return completion.status === 'partial' && measure === 'completed' ? 'partial' : measure;
}

/** 4.8 of 6 km are 80 %, but not quite in floating point. */
const TOLERANCE = 1e-9;

/** What was done against what was planned; the distance decides where there is one. */
function measureOf(session: Planned, completion: Logged): 'completed' | 'partial' | 'off' {
  const target = session.distance_km ?? session.duration_minutes;
  const actual = session.distance_km
    ? completion.actual_distance_km
    : completion.actual_duration_minutes;
  if (!target || target < 0 || actual == null) return 'completed';
  const isWithin = (least: number, most: number) =>
    actual / target >= least - TOLERANCE && actual / target <= most + TOLERANCE;
  if (isWithin(0.8, 1.2)) return 'completed';
  return isWithin(0.5, 1.5) ? 'partial' : 'off';
}

/** The worst session decides the day; null for a day of rest. */
export function getDayCompliance(
  sessions: readonly PlannedSession[],
  completionFor: CompletionLookup,
  day: SessionDay | boolean,
): ComplianceStatus | null {
  const statuses = sessions
    .filter((session) => !isRestSession(session.session_type))
    .map((session) => getSessionCompliance(session, completionFor(session.id), day));
  if (statuses.length === 0) return null;
  return statuses.reduce((worst, status) =>
    COMPLIANCE_SEVERITY[status] > COMPLIANCE_SEVERITY[worst] ? status : worst,
  );
}

const MS_PER_UTC_DAY = 86_400_000;

/** How many days after its own a session was trained; null when it was on time, or not trained. */
export function getDaysLate(
  date: string,
  completion: Pick<PlanCompletion, 'status' | 'completed_date'> | null | undefined,
): number | null {
  if (!completion || !isTrainedStatus(completion.status)) return null;
  const [planned, trained] = [date, completion.completed_date].map((day) =>
    Date.parse(`${day}T00:00:00Z`),
  );
  const days = Math.round((trained! - planned!) / MS_PER_UTC_DAY);
  return days > 0 ? days : null;
}

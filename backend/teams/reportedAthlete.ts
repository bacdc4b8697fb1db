import type { Athlete } from '@/features/athletes/model/athlete';
import type { AthleteAvailability } from '@/features/health/model/availability';
import type { FollowedPlan } from '../plans/readFollowedPlans';
import type { AthleteLoad } from './loads';
import type { AthleteShooting } from './shootings';

/** What a team's report rests on, of one athlete. */
export interface ReportedAthlete {
  athlete: Athlete;
  shooting: AthleteShooting;
  /** Missing unless it is shared with the reader. */
  load: AthleteLoad | undefined;
  plan: FollowedPlan | undefined;
  absences: readonly AthleteAvailability[];
}

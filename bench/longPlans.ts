/*
 * Builds a training plan with a given number of weeks and shares the sessions out as evenly as
 * whole numbers allow. All ids follow from `number`, so the same arguments give the same ids.
 */
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { benchId } from './squad';

/** Of an athlete of its own, with the sessions spread over the weeks: a year has 500 of them. */
export function makeLongPlan(number: number, weekCount = 52, sessionCount = 500): TrainingPlan {
  const id = benchId(20, number);
  const weeks = Array.from({ length: weekCount }, (_, week) => {
    // Each plan has 100 numbers for its weeks and 1,000 for its sessions. More than that would run
    // into the ids of the next plan.
    const weekId = benchId(21, number * 100 + week);
    // Rounds the running total and not the share of a week, so the counts add up exactly. With 500
    // sessions in 52 weeks, week 0 takes 0 to 10 and gets 10, week 1 takes 10 to 19 and gets 9.
    const first = Math.round((week * sessionCount) / weekCount);
    const count = Math.round(((week + 1) * sessionCount) / weekCount) - first;
    return makeTrainingWeek({
      id: weekId,
      training_plan_id: id,
      week_number: week + 1,
      name: `Week ${week + 1}`,
      plannedSessions: Array.from({ length: count }, (_, place) =>
        makePlannedSession({
          id: benchId(22, number * 1000 + first + place),
          training_week_id: weekId,
          day_of_week: 1 + (place % 7),
          sort_order: place,
          title: 'Easy run by the river',
          description: 'Forty minutes in zone one, then four short hills.',
        }),
      ),
    });
  });
  return makeTrainingPlan({ id, athlete_id: benchId(1, number), name: `Plan ${number}`, weeks });
}

/*
 * Builds in memory the records that benchmarks work on, with no store or server involved.
 * makeSquad goes through the athletes twice over: first each with a block of diary entries, then
 * the sessions in turn, every one with its shots. benchId derives each id from a kind and a
 * running number, so other code can name a record of the squad without looking it up. makeShots
 * fills the squad's sessions and also serves callers that need shots for a session of their own.
 */
import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { makeAthlete, makeDiaryEntry, makeShootingSession, makeShot } from '@/testing/factories';

export interface Squad {
  athletes: Athlete[];
  shootingSessions: ShootingSession[];
  shots: Shot[];
  diaryEntries: DiaryEntry[];
}

const perAthlete = { sessions: 150, diaryEntries: 375 };
const shotsPerSession = 10;

/** Always the same ids for the same place, in the form of real ones. */
export function benchId(kind: number, number: number): string {
  // Hexadecimal: benchId(3, 255) gives 00000003-0000-4000-8000-0000000000ff. padStart never cuts,
  // so a value with more digits than its group would break the form.
  const digits = (value: number, length: number) => value.toString(16).padStart(length, '0');
  return `${digits(kind, 8)}-0000-4000-8000-${digits(number, 12)}`;
}

function dayOf(number: number): string {
  // Date.UTC carries days past the end of a month over: 0 gives 2021-05-01 and 31 gives
  // 2021-06-01.
  return new Date(Date.UTC(2021, 4, 1 + number)).toISOString().slice(0, 10);
}

/** Years of a squad: 40 athletes have 6,000 sessions, 60,000 shots and 15,000 diary entries. */
export function makeSquad(athleteCount = 40): Squad {
  const squad: Squad = { athletes: [], shootingSessions: [], shots: [], diaryEntries: [] };
  for (let number = 0; number < athleteCount; number += 1) {
    const athlete = makeAthlete({ id: benchId(1, number), lastname: `Athlete ${number}` });
    squad.athletes.push(athlete);
    for (let entry = 0; entry < perAthlete.diaryEntries; entry += 1) {
      squad.diaryEntries.push(
        makeDiaryEntry({
          id: benchId(2, number * perAthlete.diaryEntries + entry),
          athlete_id: athlete.id,
          entry_date: dayOf(entry * 4),
          content: 'Easy run along the river, then ten minutes of holding drills.',
        }),
      );
    }
  }
  // Sessions of all athletes lie mixed, as they were shot.
  for (let session = 0; session < perAthlete.sessions * athleteCount; session += 1) {
    // With 40 athletes, session 40 is athlete 0's again, dated ten days after session 0.
    const id = benchId(3, session);
    squad.shootingSessions.push(
      makeShootingSession({
        id,
        athlete_id: squad.athletes[session % athleteCount]!.id,
        session_date: dayOf(Math.floor(session / athleteCount) * 10),
      }),
    );
    squad.shots.push(...makeShots(id, shotsPerSession, session * shotsPerSession));
  }
  return squad;
}

/**
 * Ids run on from firstNumber, so calls whose ranges overlap would give two shots one id. Index 7
 * is shot 3 of target 2, at x 50 + 49 % 20 = 59 and y 50 - 77 % 20 = 33.
 */
export function makeShots(sessionId: string, count: number, firstNumber: number): Shot[] {
  return Array.from({ length: count }, (_, index) =>
    makeShot({
      id: benchId(4, firstNumber + index),
      shooting_session_id: sessionId,
      target_number: 1 + Math.floor(index / 5),
      shot_number: 1 + (index % 5),
      position_x: 50 + ((index * 7) % 20),
      position_y: 50 - ((index * 11) % 20),
    }),
  );
}

/** Of all athletes' records 500 sessions and 500 entries, to be edited offline. */
export const isEdited = {
  session: (_: unknown, index: number) => index % 12 === 0,
  entry: (_: unknown, index: number) => index % 30 === 0,
};

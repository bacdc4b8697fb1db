/*
 * Times the app's storage and store from inside a browser page. run empties the key-value store,
 * writes a squad and then takes five measurements strictly one after another, since they share the
 * same storage and appStore. Loading and saving work on top of the squad that run wrote; selecting
 * puts squads of its own into the store, and the last two clear the storage and write their own
 * records. Each result is a ratio of times with the aim it is held against.
 */
import { loadStoredData } from '@/data/loadStoredData';
import { rowsBy } from '@/data/rows';
import { isShelfRow } from '@/data/storage/shelfNames';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { saveEntry } from '@/features/diary/saveEntry';
import { saveReading } from '@/features/health/cycle/commands';
import { keyValueStore } from '@/platform/keyValueStore';
import { dayAfter, toDateString } from '@/shared/days';
import {
  makeBbtReading,
  makeDiaryActivity,
  makeDiaryEntry,
  makeFemaleCycle,
  makeShootingSession,
  makeUser,
} from '@/testing/factories';
import { emptyQueue } from './emptyQueue';
import { benchId, makeShots, makeSquad } from './squad';
import { compare, meanTime, median, type Result } from './timing';

/** Runs in the browser, over its real database. */
export async function run(): Promise<Result[]> {
  await keyValueStore.clear();
  await storage.transaction(makeSquad());
  return [
    await loading(),
    await saving(),
    selecting(),
    await savingEntries(),
    await savingTemperatures(),
  ];
}

async function loading(): Promise<Result> {
  // Looked up once and outside the timing, so the baseline reads the same rows in each round.
  const names = (await keyValueStore.getAllKeys()).filter(isShelfRow);
  return compare({
    name: 'Loading all collections into the store, against reading and parsing their texts',
    aim: 1.5,
    rounds: 7,
    measured: async () => {
      // Comes before each load, so that a round doesn't lean on values from the one before. Its
      // own cost counts as part of the loading.
      await storage.forgetValues();
      await loadStoredData();
    },
    baseline: async () => {
      for (const [, text] of await keyValueStore.multiGet(names)) JSON.parse(text!);
    },
  });
}

async function saving(): Promise<Result> {
  // Both sides draw from this one counter, so no id comes twice and each save writes new records.
  // The shots' numbers start far above the squad's 60,000 and don't overlap: session 2 takes
  // 1,000,010 to 1,000,014.
  let number = 0;
  const newSession = () => {
    number += 1;
    const id = benchId(5, number);
    const session = makeShootingSession({ id, athlete_id: benchId(1, number % 40) });
    return { session, shots: makeShots(id, 5, 1_000_000 + number * 5) };
  };
  return compare({
    name: 'Saving a session of five shots with its queued change, against writing the bare records',
    aim: 3,
    rounds: 60,
    prepare: emptyQueue,
    measured: () => {
      const { session, shots } = newSession();
      return storage.addShootingSession(session, shots);
    },
    // Making the records is timed here as it is on the measured side, so it weighs on both. The
    // prefix gives the bare records keys of their own.
    baseline: () => {
      const { session, shots } = newSession();
      return keyValueStore.multiSet(
        [session, ...shots].map((record) => [`bench:${record.id}`, JSON.stringify(record)]),
      );
    },
  });
}

/** As a form does it without a network: a new entry with an activity, and then an edit of both. */
async function savingEntries(): Promise<Result> {
  // The athletes, sessions and shots in others are the same for both sizes; what grows is the
  // diary entries and the one activity that goes with each.
  const { diaryEntries, ...others } = makeSquad();
  const activityOf = ({ id }: DiaryEntry) => makeDiaryActivity({ id, diary_entry_id: id });
  const time = async (entries: DiaryEntry[]) => {
    // Each run starts from empty storage, or the entries saved by the run before would still be
    // there.
    await storage.clearAll();
    appStore.setState({ user: makeUser(), isOnline: false });
    await storage.transaction({
      ...others,
      diaryEntries: entries,
      diaryActivities: entries.map(activityOf),
    });
    const times: number[] = [];
    for (let round = 0; round < 40; round += 1) {
      const id = benchId(6, round);
      // The activities are split off because saveEntry takes them beside the changes. The 40
      // rounds go to athletes 0 to 39, all of whom are in the squad.
      const { activities: _, ...entry } = makeDiaryEntry({ athlete_id: benchId(1, round) });
      const activity = makeDiaryActivity({ id, diary_entry_id: id });
      const start = performance.now();
      await saveEntry({ id, userId: 'coach', changes: entry, activities: [activity] });
      // The edit needs the entry as the store holds it after the first save, activities included.
      // This lookup falls within the measured time.
      const [shown] = rowsBy(appStore.getState().diaryEntries, 'id', id);
      await saveEntry({
        id,
        userId: 'coach',
        shown: shown!,
        changes: { title: 'Calm' },
        activities: [{ ...activity, notes: 'Wet' }],
        activitiesBefore: shown!.activities,
      });
      // The first ones warm up.
      if (round > 9) times.push(performance.now() - start);
    }
    return median(times);
  };
  // makeSquad pushes the entries athlete by athlete, so the first 30 all belong to athlete 0.
  const few = diaryEntries.slice(0, 30);
  // The first run warms up.
  await time(few);
  return {
    name: 'Saving a diary entry and an edit of it, with the 15,000 of a squad against 30',
    ratio: (await time(diaryEntries)) / (await time(few)),
    aim: 1.5,
  };
}

async function savingTemperatures(): Promise<Result> {
  const athleteId = benchId(1, 0);
  const yesterday = dayAfter(toDateString(new Date()), -1);
  // The cycles follow each other without a gap: number 0 began yesterday and is still open, number
  // 1 began 28 days earlier and ended the day before yesterday. 30 days make Math.ceil(30 / 28) =
  // 2 cycles, and 1,825 days make 66.
  const time = async (days: number) => {
    await storage.clearAll();
    await storage.transaction({
      femaleCycles: Array.from({ length: Math.ceil(days / 28) }, (_, number) =>
        makeFemaleCycle({
          id: benchId(7, number),
          athlete_id: athleteId,
          start_date: dayAfter(yesterday, -28 * number),
          end_date: number === 0 ? null : dayAfter(yesterday, -28 * number + 27),
        }),
      ),
      femaleCycleBbt: Array.from({ length: days }, (_, number) =>
        makeBbtReading({
          id: benchId(8, number),
          athlete_id: athleteId,
          date: dayAfter(yesterday, -number),
        }),
      ),
    });
    const times: number[] = [];
    for (let round = 0; round < 60; round += 1) {
      // Round 0 writes today's reading and each later round the next day's. The stored ones end
      // yesterday, so each save adds a reading to a day that had none.
      const changes = {
        date: dayAfter(yesterday, 1 + round),
        temperature: 36.5,
        measurement_time: null,
      };
      const start = performance.now();
      await saveReading(athleteId, { id: benchId(9, round), userId: 'eva', changes });
      // The first ones warm up.
      if (round > 9) times.push(performance.now() - start);
    }
    return median(times);
  };
  await time(30);
  return {
    name: 'Saving a temperature, with five years of daily ones against a month',
    ratio: (await time(5 * 365)) / (await time(30)),
    aim: 1.5,
  };
}

/** With ten times the athletes, one athlete's records should cost the same. */
function selecting(): Result {
  // An athlete has 150 sessions of ten shots whatever the athleteCount, so both sizes select
  // equally much and only the records around them grow.
  const time = (athleteCount: number) => {
    const squad = makeSquad(athleteCount);
    const store = appStore.getState();
    store.setShootingSessions(squad.shootingSessions);
    store.setShots(squad.shots);
    const select = () => {
      // Asked for at each call, because store was read before the squad was put in.
      const { shootingSessions, shots } = appStore.getState();
      return rowsBy(shootingSessions, 'athlete_id', benchId(1, 0)).map((session) =>
        rowsBy(shots, 'shooting_session_id', session.id),
      );
    };
    const changeElsewhere = (round: number) => {
      // Sessions go round the athletes, so 1 + athleteCount * n is always athlete 1's and never
      // one of those selected: with 4 athletes, round 7 changes session 29, and 29 % 4 = 1. As
      // meanTime's before step, the change itself isn't timed.
      const elsewhere = benchId(3, 1 + athleteCount * (round % 100));
      store.updateShootingSession(elsewhere, { notes: `round ${round}` });
      store.updateShotsForSession(elsewhere, makeShots(elsewhere, 10, 2_000_000 + round * 10));
    };
    return meanTime(400, select, changeElsewhere);
  };
  // The first run of each warms up.
  const ratios = [0, 1, 2, 3, 4].map(() => time(40) / time(4)).slice(1);
  // Of the four ratios left, median takes the one at index 2, the higher of the middle two.
  return {
    name: "Selecting one athlete's sessions and shots after a change elsewhere, 40 athletes against 4",
    ratio: median(ratios),
    aim: 1.5,
  };
}

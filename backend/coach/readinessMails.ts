import type { FastifyInstance } from 'fastify';
import type { Selectable } from 'kysely';
import { athleteName } from '@/features/athletes/model/athleteName';
import { firstDayOfLoad } from '@/features/trainingload/model/trainingLoad';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { logger } from '@/shared/logger';
import { preferencesOf, wantsNews } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction, retryContention } from '../database/transaction';
import { readEntries } from '../diary/readEntries';
import { limitReads, TooMuchAtOnce } from '../http/largeReads';
import { countRequest, uncountRequest } from '../http/limitRequests';
import { mailedText } from '../mail/mailedText';
import { readinessMail } from '../mail/readinessMail';
import type { SendMail } from '../mail/sendMail';
import { formsIn } from '../statistics/loadReports';
import { ownProfiles } from '../sync/ownProfiles';
import { readAsUser, type Sight } from '../sync/readAsUser';
import { workRegularly } from '../workRegularly';
import { readReadiness } from './readiness';
import { readRoster, sharersAmong, splitByLimits } from './roster';
import { isCritical } from './signals';

/** In UTC: by then yesterday's values have come in, and few have begun to train. */
const FIRST_HOUR = 4;
const INTERVAL_MS = 30 * 60 * 1000;
/** In bytes: a squad of hundreds has less. Nobody else is served meanwhile. */
const MOST_READ = 50_000_000;

/** While the server runs, each coach hears once a day of athletes who began to need rest. */
export function scheduleReadinessMails(
  app: FastifyInstance,
  database: Database,
  sendMail: SendMail,
): void {
  workRegularly(app, INTERVAL_MS, async (closing) => {
    const now = new Date();
    if (now.getUTCHours() < FIRST_HOUR) return;
    await sendReadinessMails(database, sendMail, now, closing);
  });
}

/** To whoever has got none today, from any server on this database. */
export async function sendReadinessMails(
  database: Database,
  sendMail: SendMail,
  now: Date,
  closing?: AbortSignal,
): Promise<void> {
  const today = now.toISOString().slice(0, 10);
  const turnOf = (userId: string) => `readiness mail ${today} ${userId}`;
  const turns = await database
    .selectFrom('request_limits')
    .select('name')
    .where('name', 'like', turnOf('%'))
    .where('count', '>', 0)
    .execute();
  const taken = new Set(turns.map(({ name }) => name));
  for (const user of await database.selectFrom('users').selectAll().execute()) {
    if (closing?.aborted) return;
    const turn = turnOf(user.id);
    if (taken.has(turn) || !wantsNews(user, 'readiness_alerts')) continue;
    // Whichever server counts first sends it.
    const wait = await inTransaction(database, (transaction) =>
      countRequest(transaction, turn, { limit: 1, seconds: 24 * 60 * 60 }),
    );
    if (wait > 0) continue;
    try {
      await mailCoach(database, sendMail, user, today);
    } catch (failure) {
      logger.error('[Mail] No readiness mail sent:', failure);
      await retryContention(() => uncountRequest(database, [turn]));
    }
  }
}

async function mailCoach(
  database: Database,
  sendMail: SendMail,
  user: Selectable<Tables['users']>,
  today: string,
): Promise<void> {
  const yesterday = toDateString(addDays(parseDate(today), -1));
  const read = (sight: Sight) => {
    limitReads(sight.transaction, MOST_READ);
    return newlyCritical(sight, yesterday);
  };
  const names = await readAsUser(database, user.id, read).catch((failure) => {
    if (!(failure instanceof TooMuchAtOnce)) throw failure;
    logger.warn('[Mail] Too many records for a readiness mail');
    return [];
  });
  if (names.length === 0) return;
  const { subject, text } = readinessMail[preferencesOf(user).language ?? 'en'];
  const athletes = names.map((name) => `– ${mailedText(name)}`).join('\n');
  await sendMail({ to: user.email, subject, text: text({ name: user.name, athletes }) });
}

/** Who stood on the coach's board with a grave reason on this day, but not on the one before. */
async function newlyCritical(sight: Sight, day: string): Promise<string[]> {
  const { transaction, access } = sight;
  const own = await ownProfiles(transaction, access.userId).execute();
  const ownIds = new Set(own.map(({ id }) => id));
  const roster = (await readRoster(sight)).filter(({ id }) => !ownIds.has(id));
  const { reported } = await splitByLimits(sight, roster);
  const { rows } = await readReadiness(sight, reported, day, { isOver: true });
  const sharing = await sharersAmong(sight, 'share_training_load', reported);
  const entries = await readEntries(sight, {
    athleteIds: [...sharing],
    from: firstDayOfLoad(2, parseDate(day)),
    to: day,
  });
  const diaries = Map.groupBy(entries, ({ athlete_id }) => athlete_id);
  return reported
    .filter((athlete, index) => {
      const forms = formsIn(athlete, diaries.get(athlete.id) ?? [], 2, day);
      const [before, then] = rows[index]!.cells.slice(-2).map(({ date, state }) =>
        isCritical({ readiness: state, form: forms.get(date) ?? null }),
      );
      return then && !before;
    })
    .map(athleteName);
}

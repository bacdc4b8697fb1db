import type { Athlete } from '@/features/athletes/model/athlete';
import { selectActivePlan, selectPlannedSessionsForDate } from '@/features/plans/model/activePlan';
import { getActivityTypeForSession } from '@/features/plans/model/activityTypeForSession';
import type { PlannedSession, TrainingPlan } from '@/features/plans/model/trainingPlan';
import { thresholdResolverFor } from '@/features/trainingload/model/thresholdHeartRate';
import {
  buildDailyTss,
  type DailyTss,
  firstDayOfForm,
  firstDayOfLoad,
  formsByDay,
  hasForm,
  type LoadEntry,
  trainingLoadSeries,
} from '@/features/trainingload/model/trainingLoad';
import type { ScoredActivity } from '@/features/trainingload/model/trainingStress';
import type { Language } from '@/i18n/languages';
import type {
  PMCForecast,
  PMCProjection,
  PMCSeries,
} from '@/server/endpoints/diaryStatisticsCalls';
import { planFromServer } from '@/server/sync/wireForms';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { readEntries } from '../diary/readEntries';
import type { Texts } from '../http/refusal';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

const FORECAST_DAYS = 14;

/** Of the days that a series of n days up to today rests on, and of what is planned after them. */
async function readDailyTss(
  sight: Sight,
  athlete: Athlete,
  n: number,
  today: string,
  planned: readonly LoadEntry[] = [],
): Promise<DailyTss> {
  const now = parseDate(today);
  const entries = await readEntries(sight, {
    athleteIds: [athlete.id],
    from: firstDayOfLoad(n, now),
    to: today,
  });
  return buildDailyTss([...entries, ...planned], thresholdResolverFor(athlete, now));
}

export function formStatus(tsb: number): 'fresh' | 'fatigued' | 'neutral' {
  if (tsb > 5) return 'fresh';
  return tsb < -10 ? 'fatigued' : 'neutral';
}

/** On those of the last n days that have a form, today at the end. */
export function formsIn(
  athlete: Athlete,
  diary: readonly LoadEntry[],
  n: number,
  today: string,
): ReadonlyMap<string, number> {
  const now = parseDate(today);
  return formsByDay(buildDailyTss(diary, thresholdResolverFor(athlete, now)), n, now);
}

/** Null for a diary without any load. */
export async function loadSeries(
  sight: Sight,
  athlete: Athlete,
  days: number,
  today: string,
): Promise<PMCSeries | null> {
  const dailyTss = await readDailyTss(sight, athlete, days, today);
  if (dailyTss.size === 0) return null;
  const data = trainingLoadSeries(dailyTss, days, parseDate(today));
  const { date, ...current } = data.at(-1)!;
  return {
    data,
    current: { ...current, form_status: formStatus(current.tsb) },
    form_from: hasForm(dailyTss, today) ? null : firstDayOfForm(dailyTss, today),
  };
}

const advice = {
  now: {
    en: 'Rested and in form: the next days are good for a race.',
    cs: 'Odpočinek i forma jsou na místě: nejbližší dny se hodí na závod.',
    de: 'Ausgeruht und in Form: Die nächsten Tage eignen sich für einen Wettkampf.',
    pl: 'Jest świeżość i forma: najbliższe dni to dobry czas na zawody.',
    fr: 'Repos et forme au rendez-vous : les prochains jours conviennent à une course.',
  },
  later: {
    en: 'A few easy days first, then the form is right for a race.',
    cs: 'Nejdřív pár lehkých dní, pak bude forma na závod.',
    de: 'Erst ein paar lockere Tage, dann stimmt die Form für einen Wettkampf.',
    pl: 'Najpierw kilka lżejszych dni, potem forma będzie dobra na zawody.',
    fr: 'D’abord quelques jours tranquilles, puis la forme sera bonne pour une course.',
  },
  never: {
    en: 'Rest alone brings no race form in these two weeks. Steady training builds the fitness for it.',
    cs: 'Samotný odpočinek v těchto dvou týdnech závodní formu nepřinese. Základ pro ni dá pravidelný trénink.',
    de: 'Ruhe allein bringt in diesen zwei Wochen keine Wettkampfform. Die Grundlage dafür schafft regelmäßiges Training.',
    pl: 'Sam odpoczynek nie da w tych dwóch tygodniach formy startowej. Podstawę do niej zbuduje regularny trening.',
    fr: 'Le repos seul n’apportera pas la forme de course en deux semaines. Un entraînement régulier en pose les bases.',
  },
  soon: {
    en: 'Almost too rested now: in a few days the form is right for a race.',
    cs: 'Teď je odpočinku skoro až moc: za pár dní bude forma na závod.',
    de: 'Jetzt fast zu ausgeruht: In ein paar Tagen stimmt die Form für einen Wettkampf.',
    pl: 'Teraz odpoczynku jest prawie za dużo: za kilka dni forma będzie dobra na zawody.',
    fr: 'Presque trop de repos pour l’instant : dans quelques jours, la forme sera bonne pour une course.',
  },
  tooRested: {
    en: 'More than rested: what race form needs now is training.',
    cs: 'Odpočinku je víc než dost: závodní formě teď chybí trénink.',
    de: 'Mehr als ausgeruht: Was zur Wettkampfform jetzt fehlt, ist Training.',
    pl: 'Odpoczynku jest aż nadto: do formy startowej brakuje teraz treningu.',
    fr: 'Plus qu’assez de repos : ce qui manque à la forme de course, c’est l’entraînement.',
  },
} satisfies Record<string, Texts>;

/** Days with a form between these are good for a race; above them the training is missing. */
const RACE_FORM = { least: 10, most: 25 };

function adviceFor(forecast: PMCForecast['forecast'], raceDays: readonly string[]) {
  const [first] = forecast;
  const isTooRested = first!.tsb > RACE_FORM.most;
  if (raceDays.length === 0) return advice[isTooRested ? 'tooRested' : 'never'];
  if (raceDays[0] === first!.date) return advice.now;
  return advice[isTooRested ? 'soon' : 'later'];
}

/** The form of the next two weeks without training. */
export async function loadForecast(
  sight: Sight,
  athlete: Athlete,
  today: string,
  language: Language,
): Promise<PMCForecast> {
  const dailyTss = await readDailyTss(sight, athlete, 1, today);
  if (!hasForm(dailyTss, today)) {
    return { forecast: [], recommendation: '', optimal_race_dates: [] };
  }
  const lastDay = addDays(parseDate(today), FORECAST_DAYS);
  const forecast = trainingLoadSeries(dailyTss, FORECAST_DAYS, lastDay).map(({ date, tsb }) => ({
    date,
    tsb,
  }));
  const raceDays = forecast
    .filter(({ tsb }) => tsb >= RACE_FORM.least && tsb <= RACE_FORM.most)
    .map(({ date }) => date);
  return {
    forecast,
    recommendation: adviceFor(forecast, raceDays)[language],
    optimal_race_dates: raceDays,
  };
}

/** A planned session scores like one that was done. */
function plannedActivity({
  session_type,
  zones,
  duration_minutes,
  intensity,
}: PlannedSession): ScoredActivity {
  const type = getActivityTypeForSession(session_type);
  const isOwnType = type === 'shooting' || type === 'strength' || type === 'rest';
  const activity_type = isOwnType ? type : 'skiing';
  return { activity_type, zone_splits: zones, duration_minutes, intensity };
}

/** Where the active plan leads, from tomorrow on. */
export async function loadProjection(
  sight: Sight,
  athlete: Athlete,
  days: number,
  today: string,
): Promise<PMCProjection> {
  const athleteIds = [athlete.id];
  const rows = await readRecords<Record<string, unknown>>(sight, {
    type: 'training_plan',
    athleteIds,
  });
  const plans = rows.map((row) => planFromServer(row) as unknown as TrainingPlan);
  const planned = Array.from({ length: days }, (_, index) => {
    const entry_date = toDateString(addDays(parseDate(today), index + 1));
    const sessions = selectPlannedSessionsForDate(plans, athlete.id, entry_date);
    return { entry_date, activities: sessions.map(plannedActivity) };
  }).filter(({ activities }) => activities.length > 0);
  const [first] = planned;
  if (!first) return { projection: [], plan: null, reason: 'no_active_plan' };

  const dailyTss = await readDailyTss(sight, athlete, 1, today, planned);
  if (!hasForm(dailyTss, today)) {
    return { projection: [], plan: null, reason: 'not_enough_history' };
  }
  const { name } = selectActivePlan(plans, athlete.id, first.entry_date)!;
  const projection = trainingLoadSeries(dailyTss, days, addDays(parseDate(today), days));
  return { projection, plan: { name }, reason: null };
}

import { setImmediate as nextTurn } from 'node:timers/promises';
import type { TFunction } from 'i18next';
import {
  complianceLabelKey,
  getDaysLate,
  getSessionCompliance,
  sessionDay,
} from '@/features/plans/model/compliance';
import { inOrderOfDays } from '@/features/plans/model/inOrderOfDays';
import { plannedEffortKey } from '@/features/plans/model/intensityLevel';
import { plannedTargetCount } from '@/features/plans/model/plannedTargetCount';
import {
  computePlanProgress,
  excusedDays,
  type PlanProgress,
} from '@/features/plans/model/planProgress';
import { planWeekdays } from '@/features/plans/model/planWeekdays';
import { sessionTitle } from '@/features/plans/model/sessionTypes';
import type { PlannedSession, TrainingWeek } from '@/features/plans/model/trainingPlan';
import { formatWeekTargetsSummary } from '@/features/plans/model/weekTargets';
import type { Language } from '@/i18n/languages';
import { addDays, parseDate, plannedSessionDate, toDateString } from '@/shared/days';
import { writePercent } from '@/shared/writeNumber';
import { formatDay } from '../documents/documentDays';
import { athleteName } from '../documents/readEventDay';
import { grey, makeRoom, margin, type Pdf, writePdf } from '../documents/writePdf';
import type { PlanInSight } from './readPlan';
import { translatorFor } from './translatorFor';

/** Of a session: its day, what is planned, and what became of it. */
const columns = {
  day: { x: margin, width: 60 },
  plan: { x: margin + 70, width: 345 },
  outcome: { x: margin + 425, width: 90 },
};

interface Page extends PlanInSight {
  pdf: Pdf;
  language: Language;
  t: TFunction;
  today: string;
}

/** The whole plan as its page in the app shows it, with what became of each session until today. */
export async function planPdf(
  sight: PlanInSight,
  language: Language,
  today: string,
): Promise<Buffer> {
  const { name, status, type, start_date, end_date, is_template, weeks = [] } = sight.plan;
  const t = await translatorFor(language);
  const about = joined(
    athleteName(sight.athlete),
    // A template has none.
    !is_template && t(`trainingPlans.status.${status}`, { defaultValue: status }),
    t(`trainingPlans.types.${type}`, { defaultValue: type }),
    rangeOf(language, start_date, end_date),
  );
  return writePdf(name, about, async (pdf) => {
    const page = { ...sight, pdf, language, t, today };
    writeOverview(page);
    for (const week of [...weeks].sort((one, other) => one.week_number - other.week_number)) {
      await writeWeek(page, week);
    }
  });
}

const joined = (...parts: unknown[]) => parts.filter(Boolean).join(' · ');

const rangeOf = (language: Language, ...days: (string | null)[]) =>
  days
    .map((day) => formatDay(day, language))
    .filter(Boolean)
    .join(' – ');

/** Null where nobody can tell: a template has none, and some athletes keep their logs from the reader. */
function progressOf(
  { plan, completions, availabilities, isWithheld, today }: Page,
  weeks = plan.weeks,
) {
  if (plan.is_template || isWithheld) return null;
  return computePlanProgress(
    { ...plan, weeks },
    (id) => completions.get(id),
    availabilities,
    today,
  );
}

function writeOverview(page: Page): void {
  const { pdf, plan, t } = page;
  const progress = progressOf(page);
  if (progress) writeProgress(page, progress);
  if (!plan.goals?.length) return;
  pdf.moveDown().font('bold').text(t('trainingPlans.goals')).font('regular');
  for (const goal of plan.goals) pdf.text(`- ${goal}`);
}

function writeProgress(
  { pdf, language, t }: Page,
  { percentage, completed, partial, skipped, remaining }: PlanProgress,
): void {
  pdf.font('bold').text(
    t('common.labelled', {
      label: t('trainingPlans.progress.title'),
      value: writePercent(percentage, language),
    }),
  );
  pdf
    .font('regular')
    .text(
      joined(
        t('trainingPlans.progress.completed', { count: completed }),
        partial > 0 && t('trainingPlans.progress.partialCount', { count: partial }),
        skipped > 0 && t('trainingPlans.progress.skipped', { count: skipped }),
        t('trainingPlans.progress.remaining', { count: remaining }),
      ),
    );
}

async function writeWeek(page: Page, week: TrainingWeek): Promise<void> {
  const { pdf, plan, language, t } = page;
  const { week_number, name, focus, intensity, targets, notes, plannedSessions = [] } = week;
  pdf.moveDown(1.5);
  // The heading stays with the first session.
  makeRoom(pdf, 110);
  const title = `${t('trainingPlans.week')} ${week_number}`;
  pdf.font('bold').fontSize(12).text(joined(title, name), margin).fontSize(10);
  const first = plan.start_date && addDays(parseDate(plan.start_date), 7 * (week_number - 1));
  const progress = progressOf(page, [week]);
  const lines = [
    joined(
      first && rangeOf(language, toDateString(first), toDateString(addDays(first, 6))),
      intensity && t(`trainingPlans.intensity.${intensity}`, { defaultValue: intensity }),
      progress && `${progress.completed}/${progress.total}`,
    ),
    focus,
    formatWeekTargetsSummary(targets, t),
  ];
  pdf.font('regular').fillColor(grey);
  for (const line of lines) if (line) pdf.text(line);
  pdf.fillColor('black');
  for (const session of inOrderOfDays(plannedSessions, plan.start_date)) {
    writeSession(page, week_number, session);
    // Others are served between two of them.
    await nextTurn();
  }
  if (notes) pdf.moveDown(0.5).fillColor(grey).text(notes, margin).fillColor('black');
}

function writeSession(page: Page, weekNumber: number, session: PlannedSession): void {
  const { pdf, t } = page;
  const { day_of_week, planned_time, description, coach_notes } = session;
  const { progress, daysLate } = outcomeOf(page, weekNumber, session);
  const targets = plannedTargetCount(session);
  const title = sessionTitle(t, session);
  const facts = joined(
    session.intensity && t(plannedEffortKey(session.intensity)),
    session.duration_minutes &&
      `${session.duration_minutes} ${t('trainingPlans.sessionDetail.minutes')}`,
    session.distance_km && t('common.kilometres', { km: session.distance_km }),
    targets &&
      t('common.labelled', { label: t('trainingPlans.sessionDetail.targets'), value: targets }),
    daysLate && t('trainingPlans.daysLate', { count: daysLate }),
  );
  const texts = [
    description,
    coach_notes &&
      t('common.labelled', { label: t('trainingPlans.coachNotes'), value: coach_notes }),
    facts,
  ].filter(Boolean);

  const { day, plan, outcome } = columns;
  const body = texts.join('\n');
  // A text longer than a page begins where it stands: of the longest ones the first lines are enough.
  const height = pdf.heightOfString(`${title}\n${body}`.slice(0, 5000), { width: plan.width });
  makeRoom(pdf, Math.min(height, 300) + 10);
  const top = pdf.y + 6;
  pdf.moveTo(margin, top - 3).lineTo(outcome.x + outcome.width, top - 3);
  pdf.lineWidth(0.5).stroke('#cfd5dc');
  const weekday = planWeekdays[day_of_week - 1];
  const when = [weekday && t(`diary.weekdays.${weekday}`), planned_time].filter(Boolean);
  pdf.text(when.join('\n'), day.x, top, { width: day.width });
  if (progress) pdf.text(progress, outcome.x, top, { width: outcome.width, align: 'right' });
  pdf.font('bold').text(title, plan.x, top, { width: plan.width }).font('regular');
  if (body) pdf.fillColor(grey).text(body, { width: plan.width }).fillColor('black');
  pdf.x = margin;
}

/** Nothing becomes of a template's sessions. */
function outcomeOf(
  { plan, completions, availabilities, isWithheld, t, today }: Page,
  weekNumber: number,
  session: PlannedSession,
): { progress?: string; daysLate?: number | null } {
  if (plan.is_template) return {};
  const log = completions.get(session.id);
  const day =
    plan.start_date && plannedSessionDate(plan.start_date, weekNumber, session.day_of_week);
  const isExcusedDay = excusedDays(plan, availabilities);
  // Whatever has no log would read as missed.
  const knownDay = isWithheld ? null : day;
  const compliance = getSessionCompliance(session, log, sessionDay(knownDay, today, isExcusedDay));
  const isToday = day === today && compliance === 'pending';
  return {
    progress: isToday ? t('trainingPlans.progress.today') : t(complianceLabelKey(compliance)),
    daysLate: day ? getDaysLate(day, log) : null,
  };
}

import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useWithheld } from '@/features/athletes/useWithheld';
import type { DayMark } from '@/ui/calendar/CalendarDayCell';
import { MonthCalendar } from '@/ui/calendar/MonthCalendar';
import { daysOfMonth } from '@/ui/components/datePicker/calendarDays';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { useColors } from '@/ui/theme/ThemeProvider';
import { plannedSessionsOn, selectPlanOfDay } from '../model/activePlan';
import { excusedDays } from '../model/planProgress';
import { PLAN_MARK_COLORS, type PlanMark, planDayMark } from './planDayMark';

interface Props {
  athleteId: string;
  selectedDate: string;
  onSelectDate: (day: string) => void;
}

/** A month of one athlete: how each day of the plan went, and where the diary has something. */
export function UnifiedCalendarView({ athleteId, selectedDate, onSelectDate }: Props) {
  const { t } = useTranslation();
  const today = useToday();
  const [month, setMonth] = useState(() => today.slice(0, 7));
  return (
    <MonthCalendar
      marks={useDayMarks(athleteId, month, today)}
      month={month}
      chosenDay={selectedDate}
      onMonth={(next, day) => {
        setMonth(next);
        if (day) onSelectDate(day);
      }}
      onDay={onSelectDate}
      legend={Object.entries(PLAN_MARK_COLORS).map(([mark, color]) => ({
        color,
        label: t(`calendar.legend.${mark as PlanMark}`),
        isRing: mark === 'planned',
      }))}
    />
  );
}

function useDayMarks(
  athleteId: string,
  month: string,
  today: string,
): ReadonlyMap<string, DayMark> {
  const { t } = useTranslation();
  const colors = useColors();
  const plans = useSeenState((state) => rowsBy(state.trainingPlans, 'athlete_id', athleteId));
  const completions = useSeenState((state) => state.planCompletions);
  const away = useSeenState((state) =>
    rowsBy(state.athleteAvailabilities, 'athlete_id', athleteId),
  );
  const isWithheld = useWithheld(athleteId);
  const entries = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const diaryDays = useMemo(() => new Set(entries.map(({ entry_date }) => entry_date)), [entries]);
  return useMemo(() => {
    const completionFor = (id: string) => rowsBy(completions, 'planned_session_id', id)[0];
    const markOf = (day: string): DayMark => {
      const plan = selectPlanOfDay(plans, athleteId, day, today, completionFor);
      const isExcusedDay = excusedDays(plan ?? {}, away);
      const found =
        plan &&
        planDayMark(plannedSessionsOn(plan, day), completionFor, { day, today, isExcusedDay });
      const mark = isWithheld && found === 'missed' ? null : found;
      const isOpen = day > today && mark !== 'completed';
      const hasEntry = diaryDays.has(day);
      return {
        ring: mark && isOpen ? PLAN_MARK_COLORS[mark] : undefined,
        colors: [
          ...(mark && !isOpen ? [PLAN_MARK_COLORS[mark]] : []),
          // The accent itself can't be seen on a light cell.
          ...(hasEntry ? [colors.textAccent] : []),
        ],
        about: [mark && t(`calendar.legend.${mark}`), hasEntry && t('diary.diaryEntries')]
          .filter(Boolean)
          .join(', '),
      };
    };
    return new Map(daysOfMonth(month).map((day) => [day, markOf(day)]));
  }, [plans, completions, away, isWithheld, diaryDays, athleteId, month, today, colors, t]);
}

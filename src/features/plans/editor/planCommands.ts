import { plannedSessionIds } from '@/data/storage/cascadingDeletes';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { haptics } from '@/ui/haptics';
import { nextCopyName } from '../model/copyNames';
import { isLogged } from '../model/planCompletion';
import { copySuffixes } from './copySuffixes';
import type { PlanFields } from './planFields';
import {
  createEmptySession,
  createEmptyWeek,
  isPristineSession,
  type PlanSessionForm,
  type PlanWeekForm,
} from './planForms';

/** What lies above the editor: the actions of a week, the library for it, or the types for a session. */
type PlanSheet =
  | { kind: 'menu' | 'library'; weekId: string }
  | { kind: 'type'; weekId: string; session: PlanSessionForm };

export interface PlanView {
  openWeeks: ReadonlySet<string>;
  sheet: PlanSheet | null;
}

type Change<Value> = (change: (value: Value) => Partial<Value>) => void;

export type PlanCommands = ReturnType<typeof planCommands>;

/** What the user can do to a plan's weeks. The same for as long as the editor is open, so that cards can rest. */
export function planCommands(
  changeFields: Change<PlanFields>,
  changeView: Change<PlanView>,
  planId: string | undefined,
) {
  const changeWeeks = (change: (weeks: PlanWeekForm[]) => readonly PlanWeekForm[]) =>
    changeFields(({ weeks }) => ({ weeks: change([...weeks]) }));
  const editWeek = (id: string, edit: (week: PlanWeekForm) => Partial<PlanWeekForm>) =>
    changeWeeks((weeks) =>
      weeks.map((week) => (week.id === id ? { ...week, ...edit(week) } : week)),
    );
  /** Weeks and sessions whose cards are yet to appear. */
  const added = new Set<string>();
  const setOpen = (id: string, isOpen: boolean) =>
    changeView(({ openWeeks }) => {
      const open = new Set(openWeeks);
      if (isOpen) open.add(id);
      else open.delete(id);
      return { openWeeks: open };
    });

  const askToRemove = (what: 'Week' | 'Session', sessions: readonly PlanSessionForm[]) => {
    const { getCompletionForSession } = useStore.getState();
    const count = sessions.filter(({ id }) => isLogged(getCompletionForSession(id)?.status)).length;
    const message = [
      i18n.t(`trainingPlans.remove${what}Confirm`),
      ...(count > 0 ? [i18n.t('trainingPlans.removesLogs', { count })] : []),
    ];
    return confirm({
      title: i18n.t(`trainingPlans.remove${what}`),
      message: message.join('\n\n'),
      confirmText: i18n.t('common.remove'),
      isDestructive: true,
    });
  };

  const addSession = (weekId: string, session = createEmptySession()) => {
    haptics.light();
    added.add(session.id);
    editWeek(weekId, ({ sessions }) => ({ sessions: [...sessions, session] }));
  };

  return {
    setOpen,
    /** Whether the user has just added it; true only once. */
    takeAdded: (id: string) => added.delete(id),
    show: (sheet: PlanSheet | null) => {
      if (sheet) haptics.light();
      changeView(() => ({ sheet }));
    },
    changeWeek: (id: string, changes: Partial<PlanWeekForm>) => editWeek(id, () => changes),
    addWeek: () => {
      haptics.light();
      const week = createEmptyWeek();
      added.add(week.id);
      changeWeeks((weeks) => [...weeks, week]);
      setOpen(week.id, true);
    },
    /** The copy lies open right behind the week. */
    duplicateWeek: (id: string) => {
      haptics.medium();
      const copyId = generateId();
      added.add(copyId);
      changeWeeks((weeks) =>
        weeks.flatMap((week) => {
          if (week.id !== id) return week;
          const names = weeks.map(({ name }) => name);
          const sessions = week.sessions.map((session) => ({ ...session, id: generateId() }));
          const name = nextCopyName(week.name, names, copySuffixes());
          return [week, { ...week, id: copyId, name, sessions }];
        }),
      );
      setOpen(copyId, true);
    },
    /** By -1 towards the first week, by 1 towards the last. */
    moveWeek: (id: string, by: -1 | 1) => {
      haptics.light();
      changeWeeks((weeks) => {
        const place = weeks.findIndex((week) => week.id === id);
        const [week, other] = [weeks[place], weeks[place + by]];
        if (week && other) [weeks[place], weeks[place + by]] = [other, week];
        return weeks;
      });
    },
    removeWeek: async ({ id, sessions }: PlanWeekForm) => {
      if (!(await askToRemove('Week', sessions))) return;
      haptics.light();
      changeWeeks((weeks) => weeks.filter((week) => week.id !== id));
    },
    addSession,
    changeSession: (weekId: string, id: string, changes: Partial<PlanSessionForm>) =>
      editWeek(weekId, ({ sessions }) => ({
        sessions: sessions.map((session) =>
          session.id === id ? { ...session, ...changes } : session,
        ),
      })),
    /** Without a question where nothing can be lost. */
    removeSession: async (weekId: string, session: PlanSessionForm) => {
      const { trainingPlans } = useStore.getState();
      const stored = plannedSessionIds(trainingPlans.find((plan) => plan.id === planId));
      const isSure =
        (isPristineSession(session) && !stored.includes(session.id)) ||
        (await askToRemove('Session', [session]));
      if (!isSure) return;
      haptics.light();
      editWeek(weekId, ({ sessions }) => ({
        sessions: sessions.filter(({ id }) => id !== session.id),
      }));
    },
  };
}

import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';

/** For `plannedCheckIns`; another object whenever a plan or a log has changed. */
export const usePlanRecords = () =>
  useStore(
    useShallow(({ trainingPlans, planCompletions, getCompletionForSession }) => ({
      trainingPlans,
      planCompletions,
      getCompletionForSession,
    })),
  );

import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';

/** Whether the athlete keeps diary and logs from the user for now: what isn't here may have been done all the same. */
export const useWithheld = (athleteId: string | null | undefined): boolean =>
  useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]?.is_withheld === true);

/** Reports leave such athletes out, and may have nobody left. */
export const useAnyWithheld = (): boolean =>
  useStore((state) => state.athletes.some((athlete) => athlete.is_withheld === true));

import { useEffect, useMemo, useRef, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { isFromStartList } from '@/features/athletes/model/guests';
import { sortedRoster } from '@/features/athletes/model/roster';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import type { DiaryComparisonAthlete } from '@/server/endpoints/diaryStatisticsCalls';
import { whyFailed } from '@/server/whyFailed';
import { showDialog, tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';

export type ComparisonPeriod = '7d' | '30d' | '90d';

const MIN_ATHLETES = 2;
const MAX_ATHLETES = 6;

/** Whom the user compares over which days, and what the server said about them. */
export function useDiaryComparison() {
  const athletes = useStore((state) => state.athletes);
  const userId = useStore((state) => state.user?.id);
  const [chosenIds, setChosenIds] = useState<string[]>([]);
  const [period, setPeriod] = useState<ComparisonPeriod>('30d');
  const [isChoosing, setIsChoosing] = useState(true);
  const [isLoading, setIsLoading] = useState(false);
  const [answer, setAnswer] = useState<DiaryComparisonAthlete[] | null>(null);
  /** The request whose answer is still wanted. */
  const awaited = useRef<symbol>(undefined);
  useEffect(
    () => () => {
      awaited.current = undefined;
    },
    [],
  );

  const eligible = useMemo(
    () =>
      sortedRoster(athletes).filter(
        (athlete) =>
          (athlete.user_id === userId || athlete.is_shared) &&
          !isFromStartList(athlete) &&
          // The server leaves them out.
          !athlete.is_withheld &&
          !athlete.is_limited,
      ),
    [athletes, userId],
  );
  // Whoever has left the squad meanwhile counts no longer.
  const selected = chosenIds.flatMap((id) => eligible.find((athlete) => athlete.id === id) ?? []);
  const selectedIds = selected.map(({ id }) => id);

  const clear = () => {
    awaited.current = undefined;
    setIsLoading(false);
    setAnswer(null);
  };

  const compare = async () => {
    const request = Symbol('comparison');
    awaited.current = request;
    setIsLoading(true);
    setIsChoosing(false);
    try {
      const { data } = await apiClient.compareAthleteDiaries(selectedIds, period);
      if (awaited.current !== request) return;
      setAnswer(data.athletes);
      logger.info('[AthleteDiaryComparison] Data loaded', { athleteCount: data.athletes.length });
    } catch (error) {
      if (awaited.current !== request) return;
      logger.error('[AthleteDiaryComparison] Failed to load:', error);
      tellFailure(whyFailed(error, 'common.loadFailed'));
      // Those who were to be compared can be tried again.
      setIsChoosing(true);
    }
    setIsLoading(false);
  };

  return {
    selected,
    eligible,
    canAdd: selected.length < MAX_ATHLETES,
    canCompare: selected.length >= MIN_ATHLETES,
    period,
    isChoosing,
    isLoading,
    results: answer?.filter(({ athlete_id }) => selectedIds.includes(athlete_id)),
    compare,
    choose: () => setIsChoosing(true),
    add: (id: string) => {
      if (selected.length < MAX_ATHLETES) setChosenIds([...selectedIds, id]);
      else showDialog({ title: i18n.t('diary.comparison.maxAthletes') });
    },
    remove: (id: string) => {
      setChosenIds(selectedIds.filter((other) => other !== id));
      clear();
    },
    changePeriod: (next: ComparisonPeriod) => {
      if (next === period) return;
      setPeriod(next);
      clear();
      setIsChoosing(true);
    },
  };
}

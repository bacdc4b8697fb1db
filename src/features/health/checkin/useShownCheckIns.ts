import { useMemo } from 'react';
import { useStore } from '@/data/store/useStore';
import { hasReaders } from '@/features/athletes/hasReaders';
import { isDedicatedCheckIn } from '@/features/diary/model/dailyWellness';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DailySleep } from '../model/dailySleep';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { shownWellness } from './checkIn';

/** The same again for the same night, so that no other rows of a list are drawn anew. */
const known = new WeakMap<DiaryEntry, { night: DailySleep; shown: DiaryEntry }>();

function withNight(checkIn: DiaryEntry, night: DailySleep): DiaryEntry {
  const before = known.get(checkIn);
  if (before?.night === night) return before.shown;
  const shown = { ...checkIn, ...shownWellness(checkIn, night) };
  known.set(checkIn, { night, shown });
  return shown;
}

/**
 * Check-ins as their form showed them. What was measured is not stored in them, or a coach who comes later would read
 * it. While the athlete has readers the form isn't filled in with it either.
 */
export function useShownCheckIns(
  athleteId: string,
  entries: readonly DiaryEntry[],
): readonly DiaryEntry[] {
  const { nights } = useVisibleHealth(athleteId);
  const isRead = useStore((state) => hasReaders(state, athleteId));
  return useMemo(() => {
    if (isRead) return entries;
    const nightOf = new Map(nights.map((night) => [night.date, night]));
    return entries.map((entry) => {
      const night = isDedicatedCheckIn(entry) && nightOf.get(entry.entry_date);
      return night ? withNight(entry, night) : entry;
    });
  }, [entries, nights, isRead]);
}

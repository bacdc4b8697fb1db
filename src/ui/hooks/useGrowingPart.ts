import { startTransition, useEffect, useState } from 'react';

const STEP = 12;
const PAUSE_MS = 16;

/** For a long list that can't scroll by itself: what is in sight at once, the rest in steps that leave taps their time. */
export function useGrowingPart<Item>(items: readonly Item[]): readonly Item[] {
  const [count, setCount] = useState(STEP);
  useEffect(() => {
    if (count >= items.length) return;
    const timer = setTimeout(() => startTransition(() => setCount(count + STEP)), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [count, items.length]);
  return items.slice(0, count);
}

import { useEffect, useState } from 'react';
import { loadPart } from '../loadPart';
import { useSteadyHandler } from './useSteadyHandler';

/** What `load` imports: loaded once it is wanted, null until it is there. */
export function usePart<Part>(
  name: string,
  isWanted: boolean,
  /** Always the same function. */
  load: () => Promise<Part>,
  /** Has to take back the wish, where a press made it: the next press does nothing otherwise. */
  onFailed = () => {},
): Part | null {
  const [part, setPart] = useState<Part | null>(null);
  const fail = useSteadyHandler(onFailed);
  const isMissing = isWanted && !part;
  useEffect(() => {
    if (!isMissing) return;
    void loadPart(name, load).then((loaded) => {
      if (loaded) setPart(loaded);
      else fail();
    });
  }, [isMissing, name, load, fail]);
  return part;
}

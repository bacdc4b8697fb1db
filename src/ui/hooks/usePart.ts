import { useEffect, useState } from 'react';
import { loadPart } from '../loadPart';

/** What `load` imports: loaded once it is wanted, null until it is there. */
export function usePart<Part>(
  name: string,
  isWanted: boolean,
  /** Always the same function. */
  load: () => Promise<Part>,
): Part | null {
  const [part, setPart] = useState<Part | null>(null);
  const isMissing = isWanted && !part;
  useEffect(() => {
    if (isMissing) void loadPart(name, load).then(setPart);
  }, [isMissing, name, load]);
  return part;
}

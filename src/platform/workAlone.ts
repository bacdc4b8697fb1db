import type { TakeTurns } from './tabTurns.types';

/** Where there is no other window to take turns with. */
export const workAlone: TakeTurns = ({ start, report }) => {
  const started = start();
  started.then(() => report('working'));
  return { turnHere: () => {}, end: () => void started.then((stop) => stop()) };
};

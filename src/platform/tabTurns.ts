import type { TakeTurns } from './tabTurns.types';
import { workAlone } from './workAlone';

/** A phone opens the app once. */
export const takeTurns: TakeTurns = workAlone;

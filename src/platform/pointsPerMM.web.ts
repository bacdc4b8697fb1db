import type { GetPointsPerMM } from './pointsPerMM.types';

/** Computers with a mouse keep more or less to the inch of style sheets; phones and tablets don't. */
export const getPointsPerMM: GetPointsPerMM = () =>
  matchMedia('(pointer: fine)').matches ? 96 / 25.4 : 'missing';

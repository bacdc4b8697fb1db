import { requireOptionalNativeModule } from 'expo';
import type { GetPointsPerMM } from './pointsPerMM.types';

/** `modules/screen-density` */
export const getPointsPerMM: GetPointsPerMM = () =>
  requireOptionalNativeModule<{ getPointsPerMM: () => number }>(
    'ScreenDensity',
  )?.getPointsPerMM() ?? 'missing';

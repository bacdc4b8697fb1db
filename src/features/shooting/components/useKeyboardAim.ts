import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAimKeys } from '@/platform/aimKeys';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import type { Stance } from '../model/shot';
import {
  calculateDistanceFromCenter,
  clockHour,
  isHit,
  MM_PER_UNIT,
} from '../model/targetGeometry';
import { type Point, type TargetFrame, withinSight } from '../model/targetView';

interface Target {
  frame: TargetFrame;
  stance: Stance;
  editable: boolean;
  onAddShot: (x: number, y: number) => void;
}

/** In target units, of which a prone hit has some 33 across. */
const STEP = 2;
const center: Point = { x: 50, y: 50 };

/** Where the next shot falls for whoever has no pointer, and what a screen reader says of it. */
export function useKeyboardAim({ frame, stance, editable, onAddShot }: Target) {
  const { t } = useTranslation();
  const [aim, setAim] = useState<Point | null>(null);
  const keys = useAimKeys(
    editable
      ? {
          move: (x, y) =>
            setAim((from) => {
              const { x: left, y: top } = from ?? center;
              return withinSight({ x: left + x * STEP, y: top + y * STEP }, frame);
            }),
          shoot: () => (aim ? onAddShot(aim.x, aim.y) : setAim(center)),
          leave: () => setAim(null),
        }
      : null,
  );
  const spoken =
    aim &&
    t(isHit(aim.x, aim.y, stance) ? 'spoken.aimedHit' : 'spoken.aimedMiss', {
      distance: formatNumber(rounded(calculateDistanceFromCenter(aim.x, aim.y) * MM_PER_UNIT)),
      hour: clockHour(aim.x, aim.y),
    });
  return { aim, keys, spoken };
}

import { useEffect, useRef, useState } from 'react';
import { isHeldBack } from '@/platform/heldBackPresses';
import type { Shot } from '../model/shot';
import { LONGEST_PRESS, type TouchAction } from '../model/targetTouch';
import { type TargetFrame, withinSight } from '../model/targetView';

interface Held {
  /** As it was when the finger came down. */
  shot: Shot;
  number: number;
  isDragged: boolean;
}

interface Owner {
  frame: TargetFrame;
  shots: readonly Shot[];
  onAddShot: (x: number, y: number) => void;
  onMoveShot: (id: string, x: number, y: number) => void;
  onRemoveShot?: (id: string) => void;
}

/** A finger that rests so long on a marker is about to delete it; a tap adds a shot there. */
export const HOLD_SHOWS_AFTER_MS = 200;

/** Hands on what the fingers do, and knows the shot under them. */
export function useHeldShot({ frame, shots, onAddShot, onMoveShot, onRemoveShot }: Owner) {
  const [held, setHeld] = useState<Held | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const take = (id: string, isDragged: boolean) => {
    const index = shots.findIndex((shot) => shot.id === id);
    if (index >= 0) setHeld({ shot: shots[index]!, number: index + 1, isDragged });
  };
  const act = (action: TouchAction) => {
    clearTimeout(timer.current);
    if (action.kind === 'hold') {
      if (onRemoveShot) {
        timer.current = setTimeout(() => {
          take(action.shotId, false);
          timer.current = setTimeout(() => setHeld(null), LONGEST_PRESS - HOLD_SHOWS_AFTER_MS);
        }, HOLD_SHOWS_AFTER_MS);
      }
      return;
    }
    if (action.kind === 'lift') return take(action.shotId, true);
    if (action.kind === 'tap' && !isHeldBack()) onAddShot(action.x, action.y);
    if (action.kind === 'delete') onRemoveShot?.(action.shotId);
    if (action.kind === 'drop') {
      const shot = shots.find(({ id }) => id === action.shotId);
      if (shot) {
        const dropped = { x: shot.position_x + action.x, y: shot.position_y + action.y };
        const { x, y } = withinSight(dropped, frame);
        onMoveShot(shot.id, x, y);
      }
    }
    // After the owner has answered, or the marker would jump back for a moment.
    setHeld(null);
  };

  const latest = useRef(act);
  useEffect(() => {
    latest.current = act;
  });
  const [onAction] = useState(() => (action: TouchAction) => latest.current(action));
  return { held, onAction };
}

import type { Stance } from './shot';

export const TARGET_ORDER_SLOTS = 5;

/**
 * For the five targets from left to right, the place of each in the firing sequence:
 * [5, 4, 3, 2, 1] shoots from right to left.
 */
type FiringSequence = number[];

export interface TargetOrder {
  prone: FiringSequence | null;
  standing: FiringSequence | null;
}

/** An order while it is being set; null is a target that has no place yet. */
export type TargetOrderDraft = (number | null)[];

export function isValidTargetOrder(value: unknown): value is FiringSequence {
  return (
    Array.isArray(value) &&
    value.length === TARGET_ORDER_SLOTS &&
    value.every((_, index) => value.includes(index + 1))
  );
}

export function emptyTargetOrderDraft(): TargetOrderDraft {
  return Array(TARGET_ORDER_SLOTS).fill(null);
}

export function orderToDraft(order: FiringSequence | null | undefined): TargetOrderDraft {
  return isValidTargetOrder(order) ? [...order] : emptyTargetOrderDraft();
}

export function draftToOrder(draft: TargetOrderDraft): FiringSequence | null {
  return isValidTargetOrder(draft) ? draft : null;
}

/** The tapped target is shot next. A tap after the fifth starts over. */
export function tapTargetOrder(draft: TargetOrderDraft, index: number): TargetOrderDraft {
  if (!(index in draft)) return draft;
  const taken = draft.filter((place) => place !== null).length;
  if (taken === TARGET_ORDER_SLOTS) return emptyTargetOrderDraft().fill(1, index, index + 1);
  return draft[index] === null ? [...draft].fill(taken + 1, index, index + 1) : draft;
}

/** What is valid of a stored value, which may come from anywhere. */
export function sanitizeTargetOrder(value: unknown): TargetOrder | null {
  const { prone, standing } = (value ?? {}) as Record<string, unknown>;
  const order = {
    prone: isValidTargetOrder(prone) ? prone : null,
    standing: isValidTargetOrder(standing) ? standing : null,
  };
  return order.prone || order.standing ? order : null;
}

export function orderForStance(value: unknown, stance: Stance): FiringSequence | null {
  return sanitizeTargetOrder(value)?.[stance] ?? null;
}

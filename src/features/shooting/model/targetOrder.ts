export const TARGET_ORDER_SLOTS = 5;

/**
 * For the five targets from left to right, the place of each in the firing sequence:
 * [5, 4, 3, 2, 1] shoots from right to left.
 */
export type FiringSequence = number[];

export interface TargetOrder {
  prone: FiringSequence | null;
  standing: FiringSequence | null;
}

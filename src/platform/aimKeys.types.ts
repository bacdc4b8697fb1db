import type { ViewProps } from 'react-native';

interface Aim {
  /** One step, to the right and down. */
  move: (x: number, y: number) => void;
  shoot: () => void;
  /** The keys go elsewhere. */
  leave: () => void;
}

/** Gives the properties that let a target be shot at with the arrow keys and Enter; null where nobody may. */
export type UseAimKeys = (aim: Aim | null) => ViewProps;

import type { TFunction } from 'i18next';
import type { AvailabilityState } from '../model/availability';

/** A state that only a newer version knows shows as it is stored. */
export const stateText = (t: TFunction, state: AvailabilityState): string =>
  t(`availability.states.${state}`, { defaultValue: state });

import type { FocusMissingField } from './focusMissingField.types';

/** Android's keyboard would cover the reason. */
export const focusMissingField: FocusMissingField = () => {};

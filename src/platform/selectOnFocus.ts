import type { SelectOnFocus } from './selectOnFocus.types';

export const selectOnFocus: SelectOnFocus = (onFocus) => ({ selectTextOnFocus: true, onFocus });

import { decimalNumber, wholeNumber } from '@/ui/numberFormats';
import { parsePositiveDecimal, parsePositiveInt } from '../model/weekTargets';

/** A distance of 0 is none; a duration of 0 is kept. */
export const distanceFormat = { ...decimalNumber, read: parsePositiveDecimal };
/** A target of 0 is none. */
export const targetFormat = { ...wholeNumber, read: parsePositiveInt };

import { i18n } from '@/i18n';
import { decimalMarkOf, writeNumber, writePercent, writeQuantity } from './writeNumber';

// Numbers on screens, as the user's language writes them. Those that `t` gets are written by it.

const language = () => i18n.language || 'en';

/** With as many decimals as the number has, or exactly so many: "1,250", "12.50". */
export const formatNumber = (value: number, decimals?: number) =>
  writeNumber(value, language(), decimals);

/** Of a short unit: "7.5h", "-6°C", in most languages with a blank. */
export const formatQuantity = (value: number, unit: string, decimals?: number) =>
  writeQuantity(value, unit, language(), decimals);

/** Of 85.5: "85.5%", in most languages with a blank. */
export const formatPercent = (value: number, decimals?: number) =>
  writePercent(value, language(), decimals);

/** As a field holds it, without groups: "1250.5"; empty for none. */
export const numberForField = (value: unknown) => String(value ?? '').replace('.', decimalMark());

export const decimalMark = () => decimalMarkOf(language());

import { formatNumber } from '@/app/shared/formatNumber';

/** "36.50°C". */
export const writeTemperature = (temperature: number) => `${formatNumber(temperature, 2)}°C`;

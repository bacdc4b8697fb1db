import { formatQuantity } from '@/shared/formatNumber';

/** "36.50°C". */
export const writeTemperature = (temperature: number) => formatQuantity(temperature, '°C', 2);

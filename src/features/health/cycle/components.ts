/** What other screens of the cycle open or show. */
export { AddBbtModal } from './AddBbtModal';
export { BbtChart } from './BbtChart';
export { LogPeriodModal } from './LogPeriodModal';

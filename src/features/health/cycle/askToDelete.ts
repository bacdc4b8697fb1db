/*
 * Asks before a cycle or a temperature is deleted: each function hands the shared dialog a label,
 * the command that deletes and the question.
 */
import { i18n } from '@/i18n';
import { formatDate } from '@/shared/dateFormat';
import type { BbtReading, FemaleCycle } from '../model/femaleCycle';
import { askToDelete } from '../records/askToDelete';
import { deleteCycle, deleteReading } from './commands';
import { writeTemperature } from './model/writeTemperature';

// Both give whether the record is gone.

export const askToDeleteCycle = (cycle: FemaleCycle) =>
  askToDelete(
    formatDate(cycle.start_date),
    () => deleteCycle(cycle),
    i18n.t('cycle.confirmDeleteCycle'),
  );

/**
 * The label has the value as well as the day, so the user can recognise the reading.
 */
export const askToDeleteReading = (reading: BbtReading) =>
  askToDelete(
    `${writeTemperature(reading.temperature)}, ${formatDate(reading.date)}`,
    () => deleteReading(reading),
    i18n.t('cycle.bbt.confirmDelete'),
  );

import { logger } from '@/shared/logger';

/** One row an id: the data of its last row, in the place of its first. */
export function deduplicateById<Row extends { id: string }>(rows: readonly Row[]): readonly Row[] {
  const byId = new Map<string, Row>();
  for (const row of rows) {
    const earlier = byId.get(row.id);
    if (earlier && earlier !== row && JSON.stringify(earlier) !== JSON.stringify(row)) {
      logger.warn('[StorageService] Duplicate with different data found:', {
        id: row.id,
        keepingNewer: true,
      });
    }
    byId.set(row.id, row);
  }
  if (byId.size === rows.length) return rows;
  logger.debug(`[StorageService] Removed ${rows.length - byId.size} duplicate(s)`);
  return [...byId.values()];
}

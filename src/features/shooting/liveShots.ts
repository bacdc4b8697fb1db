import { rowsBy } from '@/data/rows';
import type { Shot } from './model/shot';

export const liveShots = (shots: readonly Shot[], sessionId: string) =>
  rowsBy(shots, 'shooting_session_id', sessionId).filter(({ deleted_at }) => !deleted_at);

import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { liveShots } from '@/features/shooting/liveShots';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import {
  wavesOfBoard,
  type ZeroingCell,
  type ZeroingGroup,
  type ZeroingPlace,
} from '../model/zeroingBoard';

export interface ZeroingTile extends ZeroingPlace {
  /** Those who are still entered in the event. */
  athletes: Athlete[];
  /** What has been recorded of whoever is assigned, on any board of the event. */
  sessions: ShootingSession[];
  lastShots: Shot[];
}

interface Records extends Pick<AppState, 'shootingSessions' | 'shots'> {
  /** Of the board. */
  cells: readonly ZeroingCell[];
  /** Who can stand on it. */
  athletes: readonly Athlete[];
}

/** A board as it is shown, wave by wave. */
export function zeroingTiles(board: ZeroingGroup, records: Records): ZeroingTile[][] {
  const { cells, athletes, shots } = records;
  const recorded = filterLiveSessions(
    rowsBy(records.shootingSessions, 'event_id', board.event_id),
  ).filter(({ type }) => type === 'zeroing');
  return wavesOfBoard(board, cells).map((wave) =>
    wave.map(({ athleteIds, ...place }) => {
      const sessions = recorded.filter(({ athlete_id }) => athleteIds.includes(athlete_id));
      return {
        ...place,
        athletes: athleteIds.flatMap((id) => rowsBy(athletes, 'id', id)),
        sessions,
        lastShots: sessions.flatMap(({ id }) => liveShots(shots, id)).slice(-5),
      };
    }),
  );
}

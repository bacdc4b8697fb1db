import type { Database } from '../database/openDatabase';
import type { Access } from './access';
import {
  columnsToReadLater,
  type DayPlace,
  isBehind,
  nextPlace,
  PAGE_ROWS,
  type Row,
} from './changedRows';
import { athletesInSight } from './readRecords';
import { isRootType } from './recordKinds';
import { batchesOf } from './records';

/** All live records of one kind that may be in sight, a page at a time: nobody else is answered while one is read. */
export class LiveRows {
  page: Row[] = [];
  /** The records themselves where they are roots, else one athlete after the other. */
  private readonly ids: string[][];
  private last: DayPlace | null = null;

  constructor(
    private readonly type: string,
    access: Access,
  ) {
    const athletes = new Set(athletesInSight(access));
    if (!isRootType(type)) this.ids = [...athletes].map((id) => [id]);
    else this.ids = [...batchesOf(type === 'athlete' ? athletes : access.idsInSight(type))];
  }

  get isRead(): boolean {
    return this.ids.length === 0;
  }

  async readOn(database: Database): Promise<void> {
    const page = await database
      .selectFrom('records')
      .select([...columnsToReadLater, 'day'])
      .where('type', '=', this.type)
      .where(isRootType(this.type) ? 'id' : 'athlete_id', 'in', this.ids[0]!)
      .where('deleted_at', 'is', null)
      .where(isBehind(this.last))
      .orderBy('day')
      .orderBy('id')
      .limit(PAGE_ROWS)
      .execute();
    this.page = page;
    this.last = nextPlace(page, this.last);
    if (!this.last) this.ids.shift();
  }
}

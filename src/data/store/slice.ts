import { appendRows, dropRow, patchRow, rowsBy } from '../rows';
import type { StoreState } from './appStore';

export type SetState = (
  change: Partial<StoreState> | ((state: StoreState) => Partial<StoreState>),
) => void;
type GetState = () => StoreState;

/** Makes one group of the store's fields with the actions that change them. */
export type SliceCreator<Slice> = (set: SetState, get: GetState) => Slice;

type ListField = {
  [Field in keyof StoreState]: StoreState[Field] extends { id: string }[] ? Field : never;
}[keyof StoreState];
type RowOf<Field extends ListField> = StoreState[Field][number];

/** The four plain actions of a record list. */
export function listActions<Field extends ListField>(set: SetState, field: Field) {
  type Row = RowOf<Field> & { id: string };
  const edit = (change: (rows: Row[]) => Row[]) =>
    set((state) => ({ [field]: change(state[field] as Row[]) }) as Partial<StoreState>);
  return {
    set: (rows: RowOf<Field>[]) => edit(() => rows as Row[]),
    /** Unless the storage has told of it already. */
    add: (row: RowOf<Field>) =>
      edit((rows) =>
        rowsBy(rows, 'id', row.id).length > 0 ? rows : appendRows(rows, [row as Row]),
      ),
    update: (id: string, patch: Partial<RowOf<Field>>) =>
      edit((rows) => patchRow(rows, id, patch as Partial<Row>)),
    remove: (id: string) => edit((rows) => dropRow(rows, id)),
  };
}

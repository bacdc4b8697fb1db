import { appendRows, dropRow, patchRow, rowsBy } from '../rows';
import type { AppState } from './useStore';

export type SetState = (
  change: Partial<AppState> | ((state: AppState) => Partial<AppState>),
) => void;
export type GetState = () => AppState;

/** Makes one group of the store's fields with the actions that change them. */
export type SliceCreator<Slice> = (set: SetState, get: GetState) => Slice;

type ListField = {
  [Field in keyof AppState]: AppState[Field] extends { id: string }[] ? Field : never;
}[keyof AppState];
type RowOf<Field extends ListField> = AppState[Field][number];

/** The four plain actions of a record list. */
export function listActions<Field extends ListField>(set: SetState, field: Field) {
  type Row = RowOf<Field> & { id: string };
  const edit = (change: (rows: Row[]) => Row[]) =>
    set((state) => ({ [field]: change(state[field] as Row[]) }) as Partial<AppState>);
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

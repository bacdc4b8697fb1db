import { useMemo } from 'react';
import type { DiaryEntry } from '../model/diaryEntry';
import { SwipeableDiaryEntryRow } from './SwipeableDiaryEntryRow';

export type EntryAction = 'press' | 'select' | 'edit' | 'clone' | 'delete';

interface Props {
  entry: DiaryEntry;
  isApart: boolean;
  isTablet: boolean;
  canEdit: boolean;
  canSelect: boolean;
  selectionMode: boolean;
  isSelected: boolean;
  /** The same function for all rows, for good. */
  onAction: (action: EntryAction, entryId: string) => void;
}

/** Binds the list's one handler to the entry, once, so that the row can rest. */
export function FeedEntry({ entry, canEdit, canSelect, onAction, ...row }: Props) {
  const { id } = entry;
  const on = useMemo(() => {
    const bind = (action: EntryAction) => () => onAction(action, id);
    return {
      press: bind('press'),
      select: bind('select'),
      edit: bind('edit'),
      clone: bind('clone'),
      delete: bind('delete'),
    };
  }, [id, onAction]);
  return (
    <SwipeableDiaryEntryRow
      {...row}
      entry={entry}
      onPress={on.press}
      onLongPress={canSelect ? on.select : undefined}
      onEdit={canEdit ? on.edit : undefined}
      onClone={canEdit ? on.clone : undefined}
      onDelete={canEdit ? on.delete : undefined}
    />
  );
}

/*
 * Draws a diary entry of the squad's feed as a row with the athlete's name, one line of detail and
 * a badge for its type.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { EntryTypeBadge } from '@/features/diary/icons/EntryTypeBadge';
import type { RosterFeedEntry } from './rosterFeed';
import { SquadRow } from './SquadRow';

interface Props {
  entry: RosterFeedEntry;
  onPress: (entry: RosterFeedEntry) => void;
}

export const RosterFeedRow = memo(function RosterFeedRow({ entry, onPress }: Props) {
  const { t } = useTranslation();
  const { athlete_name, title, entry_type: type } = entry;
  // An empty title gives way to the translated type, and a type without a translation appears as
  // it came.
  return (
    <SquadRow
      name={athlete_name}
      detail={title || t(`diary.entryTypes.${type}`, { defaultValue: type })}
      onPress={() => onPress(entry)}
    >
      <EntryTypeBadge type={type} />
    </SquadRow>
  );
});

import { useTranslation } from 'react-i18next';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { inBoardOrder } from '@/features/events/model/zeroingBoard';
import { ZeroingLanesPanel } from '../components/ZeroingLanesPanel';
import { pressZeroingCell } from './commands';
import { useOfferedAthletes } from './useOfferedAthletes';
import { useBookState, useDisplaySetting, useRecorder, useRecorderOptions } from './useRecorder';

const useZeroingGroups = () => {
  const eventId = useBookState((state) => state.eventId);
  return useStore(
    useShallow(({ zeroingGroups }) =>
      eventId === null ? [] : inBoardOrder(rowsBy(zeroingGroups, 'event_id', eventId)),
    ),
  );
};

export function useHasZeroingLanes(isTablet: boolean): boolean {
  const isWanted = useDisplaySetting('showAllZeroingTables');
  const { length } = useZeroingGroups();
  return isTablet && isWanted && length > 0;
}

/** The event's zeroing boards over the target; a press on an athlete's cell records for them. */
export function ZeroingLanes({
  containerSize,
}: {
  containerSize: { width: number; height: number };
}) {
  const recorder = useRecorder();
  const groups = useZeroingGroups();
  const cells = useStore((records) => records.zeroingCells);
  const eventAthletes = useStore((records) => records.eventAthletes);
  const eventId = useBookState((state) => state.eventId);
  const athleteId = useBookState((state) => state.athleteId);
  const place = useRecorderOptions((options) => options.zeroingPlace);
  const collapsed = useRecorderOptions((options) => options.areLanesCollapsed);
  const foldedLanes = useRecorderOptions((options) => options.foldedLanes);
  return (
    <ZeroingLanesPanel
      groups={groups}
      cells={cells}
      athletes={useOfferedAthletes()}
      eventAthletes={eventAthletes}
      eventId={eventId!}
      currentAthleteId={athleteId}
      currentRow={place?.row}
      currentColumn={place?.column}
      containerSize={containerSize}
      collapsed={collapsed}
      onCollapsedChange={recorder.collapseLanes}
      collapsedGroupIds={foldedLanes}
      onToggleGroup={recorder.foldLanes}
      onCellPress={(id, row, column) => pressZeroingCell(recorder, id, { row, column })}
    />
  );
}

export function useLanesToggle() {
  const { t } = useTranslation();
  const recorder = useRecorder();
  const isOpen = !useRecorderOptions((options) => options.areLanesCollapsed);
  return { label: t('zeroing.lanes'), isOpen, toggle: () => recorder.collapseLanes(isOpen) };
}

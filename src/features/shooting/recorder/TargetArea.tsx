import { memo, useDeferredValue, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useResponsive } from '@/ui/responsive';
import { DispersionPanel } from '../components/DispersionPanel';
import { DryFireBoard } from '../components/DryFireBoard';
import { ShootingTarget } from '../components/ShootingTarget';
import type { ShotGroup } from '../components/ShotGroupMarkers';
import { resolveClickValueForSession } from '../model/rifles';
import type { Shot } from '../model/shot';
import { orderForStance } from '../model/targetOrder';
import { DraggablePanel } from './DraggablePanel';
import { isSameTarget } from './engine/recorderTarget';
import type { BookState } from './engine/StoredTargets';
import {
  useBookState,
  useCurrentTarget,
  useDisplaySetting,
  useIsReadOnly,
  useRecorder,
  useRecorderOptions,
} from './useRecorder';
import { useHasZeroingLanes, ZeroingLanes } from './ZeroingLanes';

interface AreaSize {
  width: number;
  height: number;
}

/** The target itself, with all that may lie over it. On tablets the panels float and can be moved. */
export function TargetArea({ isTablet = false }: { isTablet?: boolean }) {
  const [size, setSize] = useState<AreaSize>({ width: 0, height: 0 });
  const hasBoard = useDisplaySetting('quickTallyEnabled');
  const hasDispersion = useDisplaySetting('showDispersion');
  const hasLanes = useHasZeroingLanes(isTablet);
  const { isLandscape } = useResponsive();
  return (
    <>
      <View
        style={styles.area}
        onLayout={({ nativeEvent: { layout } }) =>
          setSize({ width: layout.width, height: layout.height })
        }
      >
        <CurrentTarget />
        {hasBoard && isTablet && (
          <View style={styles.corner}>
            <CurrentBoard />
          </View>
        )}
        {hasLanes && <ZeroingLanes containerSize={size} />}
        {hasDispersion && isTablet && (
          <DraggablePanel
            panelId="shooting:dispersion"
            containerSize={size}
            style={[styles.floating, hasLanes && styles.besideLanes]}
          >
            <Dispersion floating />
          </DraggablePanel>
        )}
      </View>
      {/* A phone has no room beside the target: a low shot would fall on the board. */}
      {!isTablet && (
        <View style={[styles.panels, isLandscape && styles.beside]}>
          {hasBoard && (
            <View style={styles.row}>
              <CurrentBoard />
            </View>
          )}
          {hasDispersion && (
            <View style={[styles.below, isLandscape && styles.rest]}>
              <Dispersion flat />
            </View>
          )}
        </View>
      )}
    </>
  );
}

/** Draws anew with each shot, so it holds nothing else. */
const CurrentTarget = memo(function CurrentTarget() {
  const recorder = useRecorder();
  const shots = useCurrentTarget((target) => target.shots);
  const stance = useCurrentTarget((target) => target.stance);
  const isReadOnly = useIsReadOnly();
  const key = useCurrentTarget(({ sessionId, targetNumber }) => `${sessionId}:${targetNumber}`);
  return (
    <ShootingTarget
      fillContainer
      shots={shots}
      stance={stance}
      editable={!isReadOnly}
      onAddShot={recorder.addShot}
      onMoveShot={recorder.moveShot}
      onRemoveShot={recorder.removeShot}
      previousShotsGrouped={useEarlierShots()}
      compareShotsGrouped={useComparedShots()}
      showAveragePosition={useDisplaySetting('showAveragePosition')}
      shotMarkerScale={useDisplaySetting('shotMarkerScale')}
      zoomEnabled={useDisplaySetting('targetZoomEnabled')}
      zoomResetKey={key}
    />
  );
});

/** The same list until one of these targets changes, so that a shot on the current one redraws none. */
function useGroups(read: (state: BookState) => (readonly Shot[] | undefined)[]): ShotGroup[] {
  const groups = useBookState(useShallow(read));
  return useMemo(
    () => groups.flatMap((shots, colorIndex) => (shots?.length ? [{ shots, colorIndex }] : [])),
    [groups],
  );
}

function useEarlierShots(): ShotGroup[] {
  const count = useDisplaySetting('previousShotsCount');
  return useGroups(({ targets, currentTargetIndex: current }) =>
    targets
      .slice(Math.max(0, current - count), current)
      .map(({ shots }) => shots)
      .filter(({ length }) => length > 0),
  );
}

function useComparedShots(): ShotGroup[] {
  const compared = useRecorderOptions((options) => options.compared);
  return useGroups(({ targets }) =>
    compared.map((key) => targets.find((target) => isSameTarget(target, key))?.shots),
  );
}

function CurrentBoard() {
  const recorder = useRecorder();
  const hits = useCurrentTarget((target) => target.dryFireHits);
  const stance = useCurrentTarget((target) => target.stance);
  const athleteId = useBookState((state) => state.athleteId);
  const order = useStore(
    (records) => rowsBy(records.athletes, 'id', athleteId)[0]?.target_order ?? null,
  );
  const isReadOnly = useIsReadOnly();
  return (
    <DryFireBoard
      showHits
      hits={hits}
      order={orderForStance(order, stance)}
      editable={!isReadOnly}
      onToggle={recorder.toggleBoard}
    />
  );
}

/** May follow a frame behind the shot. */
function Dispersion(look: { floating?: boolean; flat?: boolean }) {
  const shots = useDeferredValue(useCurrentTarget((target) => target.shots));
  const sessionId = useCurrentTarget((target) => target.sessionId);
  const athleteId = useBookState((state) => state.athleteId);
  const fallback = useDisplaySetting('defaultClickValueMm');
  const session = useStore((records) => rowsBy(records.shootingSessions, 'id', sessionId)[0]);
  const equipment = useStore((records) => records.equipment);
  const links = useStore((records) => records.athleteEquipment);
  const click = useMemo(
    () => resolveClickValueForSession(session?.equipment_id, athleteId, equipment, links, fallback),
    [session?.equipment_id, athleteId, equipment, links, fallback],
  );
  return (
    <DispersionPanel
      {...look}
      shots={shots}
      clickValueMm={click.clickValueMm}
      clickSource={click.source}
      rifleName={click.source === 'rifle' ? click.rifleName : undefined}
    />
  );
}

const styles = StyleSheet.create({
  area: { flex: 1, alignSelf: 'stretch' },
  corner: { position: 'absolute', right: 8, bottom: 8, zIndex: 20 },
  row: { flexDirection: 'row', justifyContent: 'flex-end', marginTop: 4, marginHorizontal: 8 },
  floating: { position: 'absolute', top: 8, left: 8, zIndex: 20 },
  // The lanes take the left side, and are as wide as the range.
  besideLanes: { left: 'auto', right: 8 },
  panels: { alignSelf: 'stretch' },
  beside: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
  },
  rest: { flexGrow: 1, flexShrink: 1, flexBasis: 340, width: 'auto' },
  below: { alignSelf: 'center', width: '100%', maxWidth: 460, marginTop: 8 },
});

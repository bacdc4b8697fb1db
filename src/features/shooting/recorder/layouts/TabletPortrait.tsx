import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { AthleteTabs, useHasAthleteTabs } from '../controls/AthleteTabs';
import { Corrections } from '../controls/Corrections';
import { Laps } from '../controls/Laps';
import { AthleteSelector, EventSelector } from '../controls/Selectors';
import { StanceButtons } from '../controls/StanceButtons';
import { TypeButtons } from '../controls/TypeButtons';
import { UndoButton } from '../controls/UndoButton';
import { WindControl } from '../controls/WindControl';
import { TargetArea } from '../TargetArea';
import { TargetStrip } from '../TargetStrip';
import { useDisplaySetting, useIsReadOnly } from '../useRecorder';
import { useHasZeroingLanes, useLanesToggle } from '../ZeroingLanes';
import type { LayoutProps } from './LayoutProps';
import { ShotTimerRow } from './ShotTimerRow';

const layout = 'tablet';

export function TabletPortrait({ onSelectAthlete, onSelectEvent }: LayoutProps) {
  const styles = useStyles();
  const isReadOnly = useIsReadOnly();
  return (
    <View style={styles.column}>
      <View style={styles.top}>
        <View style={styles.row}>
          <AthleteSelector layout={layout} onPress={onSelectAthlete} />
          <EventSelector layout={layout} onPress={onSelectEvent} />
          {!isReadOnly && <UndoButton layout={layout} />}
        </View>
        {!isReadOnly && (
          <>
            <View style={styles.row}>
              <TypeButtons layout={layout} />
              <View style={styles.gap} />
              <StanceButtons layout={layout} />
            </View>
            <SwitchRow />
          </>
        )}
      </View>
      <View style={styles.target}>
        <TargetArea isTablet />
      </View>
      {!isReadOnly && <Controls />}
      <View style={styles.strip}>
        <TargetStrip layout={layout} onSelectAthlete={onSelectAthlete} />
      </View>
    </View>
  );
}

function SwitchRow() {
  const styles = useStyles();
  const hasTabs = useHasAthleteTabs();
  const hasLanes = useHasZeroingLanes(true);
  const lanes = useLanesToggle();
  if (!hasTabs && !hasLanes) return null;
  return (
    <View style={styles.row}>
      {hasTabs ? (
        <View style={styles.tabs}>
          <AthleteTabs />
        </View>
      ) : (
        <View style={styles.gap} />
      )}
      {hasLanes && (
        <Pressable
          role="button"
          aria-expanded={lanes.isOpen}
          onPress={lanes.toggle}
          style={[styles.lanes, lanes.isOpen && styles.openLanes]}
        >
          <Text style={[styles.lanesText, lanes.isOpen && styles.openLanesText]}>
            {lanes.label}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

function Controls() {
  const styles = useStyles();
  const isTimerHidden = useDisplaySetting('hideTimer');
  const showsSums = useDisplaySetting('showSplitSum');
  return (
    <View style={styles.controls}>
      <Corrections layout={layout} />
      <WindControl size="small" />
      <View style={styles.divider} />
      {!isTimerHidden && (
        <View style={styles.timer}>
          <ShotTimerRow layout={layout} />
          <Laps layout={layout} showsSums={showsSums} />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { flex: 1 },
    top: { gap: 4, paddingHorizontal: 16, paddingBottom: 8 },
    row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
    gap: { flex: 1 },
    tabs: { flex: 1 },
    lanes: {
      justifyContent: 'center',
      minHeight: 40,
      paddingHorizontal: 16,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    openLanes: { backgroundColor: colors.primary },
    lanesText: { fontSize: 12, fontWeight: typography.weights.semibold, color: colors.text },
    openLanesText: { color: colors.textDark },
    target: { flex: 1, marginBottom: 16 },
    controls: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 12,
      paddingHorizontal: 16,
    },
    divider: { width: 1, height: 44, backgroundColor: colors.surfaceLight },
    timer: { flex: 1 },
    strip: {
      flexDirection: 'row',
      paddingHorizontal: 16,
      paddingVertical: 4,
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
    },
  }),
);

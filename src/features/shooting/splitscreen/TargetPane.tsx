import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useStore as useZustandStore } from 'zustand';
import { useStore } from '@/data/store/useStore';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { MiniTargetSelector } from '../components/MiniTargetSelector';
import { ShootingTarget } from '../components/ShootingTarget';
import { IconPress } from '../recorder/controls/IconPress';
import { Laps } from '../recorder/controls/Laps';
import { StanceButtons } from '../recorder/controls/StanceButtons';
import { ShotButton, TimerControls, TimerSum, TimerText } from '../recorder/controls/TimerControls';
import { isOffList } from '../recorder/recordingRights';
import { SaveIndicator } from '../recorder/SaveIndicator';
import {
  TargetBookProvider,
  useBookState,
  useCurrentTarget,
  useDisplaySetting,
} from '../recorder/useRecorder';
import { askToRemovePaneTarget } from './askToRemovePaneTarget';
import type { PaneBook } from './PaneBook';
import { PaneTabs } from './PaneTabs';

interface Props {
  panePosition: 'left' | 'right' | 'top' | 'bottom';
  book: PaneBook;
  /** Its athlete can't be chosen here. */
  other: PaneBook;
  onClose: () => void;
}

/** Records one of the two athletes. */
export function TargetPane({ panePosition, book, other, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athleteId = useZustandStore(book.state, (state) => state.athleteId);
  const eventId = useZustandStore(book.state, (state) => state.eventId);
  const isGone = useStore((records) => isOffList(records, athleteId, eventId));
  const takesLapsWithShots = useDisplaySetting('timerAutoSplit');
  const showsSums = useDisplaySetting('showSplitSum');
  const target = {
    shotMarkerScale: useDisplaySetting('shotMarkerScale'),
    zoomEnabled: useDisplaySetting('targetZoomEnabled'),
  };
  useEffect(() => {
    book.logTag = `[SplitScreen/${panePosition}]`;
  }, [book, panePosition]);
  const isStacked = panePosition === 'top' || panePosition === 'bottom';

  const tabs = <PaneTabs book={book} other={other} isVertical={isStacked} />;
  const closeButton = (
    <IconPress label={t('common.close')} onPress={onClose} style={styles.close}>
      <Text style={styles.closeText}>×</Text>
    </IconPress>
  );
  const recording =
    athleteId && !isGone ? (
      <View style={styles.recording}>
        <View style={styles.target}>
          <PaneTarget book={book} {...target} />
        </View>
        <View style={[styles.timer, panePosition === 'left' && styles.mirrored]}>
          <TimerControls layout="tablet" />
          <TimerText layout="tablet" />
          {showsSums && <TimerSum layout="tablet" />}
          <View style={styles.gap} />
          <ShotButton
            layout="tablet"
            label={t('spoken.recordSplit')}
            takesLapsWithShots={takesLapsWithShots}
          />
        </View>
        <Laps layout="tablet" showsSums={showsSums} />
      </View>
    ) : (
      <View style={[styles.recording, styles.empty]}>
        <Text style={styles.emptyText}>
          {t(isGone ? 'shooting.offStartList' : 'splitScreen.selectAthlete')}
        </Text>
      </View>
    );

  return (
    <TargetBookProvider value={book}>
      {isStacked ? (
        <View style={styles.stackedPane}>
          <View style={styles.leftColumn}>
            <View style={styles.stances}>
              <StanceButtons layout="phone" />
            </View>
            {tabs}
          </View>
          {recording}
          <View style={styles.rightColumn}>
            <PaneTargets book={book} isVertical />
            <SaveIndicator />
            {closeButton}
          </View>
        </View>
      ) : (
        <View style={styles.pane}>
          <View style={styles.header}>
            <View style={styles.stances}>
              <StanceButtons layout="phone" />
            </View>
            {tabs}
            <View style={styles.saveState}>
              <SaveIndicator />
            </View>
            {closeButton}
          </View>
          {recording}
          {athleteId && !isGone && <PaneTargets book={book} isVertical={false} />}
        </View>
      )}
    </TargetBookProvider>
  );
}

interface TargetProps {
  book: PaneBook;
  shotMarkerScale: number;
  zoomEnabled: boolean;
}

function PaneTarget({ book, ...settings }: TargetProps) {
  return (
    <ShootingTarget
      editable
      fillContainer
      shots={useCurrentTarget((target) => target.shots)}
      stance={useCurrentTarget((target) => target.stance)}
      onAddShot={book.addShot}
      onMoveShot={book.moveShot}
      onRemoveShot={book.removeShot}
      zoomResetKey={useBookState((state) => state.currentTargetIndex)}
      {...settings}
    />
  );
}

function PaneTargets({ book, isVertical }: { book: PaneBook; isVertical: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const targets = useBookState((state) => state.targets);
  const current = useBookState((state) => state.currentTargetIndex);
  return (
    <View style={isVertical ? styles.targetColumn : styles.targetRow}>
      <ScrollView
        horizontal={!isVertical}
        showsHorizontalScrollIndicator={false}
        showsVerticalScrollIndicator={false}
        style={styles.targetList}
        contentContainerStyle={styles.targets}
      >
        {targets.map((target, index) => (
          <MiniTargetSelector
            key={`${target.sessionId}:${target.targetNumber}`}
            shots={target.shots}
            type={target.type}
            stance={target.stance}
            isActive={index === current}
            onPress={() => book.selectTarget(index)}
            onLongPress={() => void askToRemovePaneTarget(book, target)}
          />
        ))}
      </ScrollView>
      <IconPress
        label={t('shooting.addTarget')}
        onPress={() => book.addTarget()}
        style={styles.add}
      >
        <Text style={styles.plus}>+</Text>
      </IconPress>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    pane: { flex: 1, padding: 8 },
    stackedPane: { flex: 1, flexDirection: 'row', padding: 8, gap: 8 },
    header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
    stances: { flexDirection: 'row', width: 96 },
    // Its room is kept: the tabs beside it would lose the chosen one.
    saveState: { width: 44 },
    leftColumn: { width: 96 },
    rightColumn: { width: 52, alignItems: 'center' },
    recording: { flex: 1 },
    target: { flex: 1 },
    empty: { alignItems: 'center', justifyContent: 'center' },
    emptyText: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
    timer: { flexDirection: 'row', alignItems: 'center', gap: 8 },
    // The big buttons stand at the outer edges of the screen.
    mirrored: { flexDirection: 'row-reverse' },
    gap: { flex: 1 },
    targetColumn: { flex: 1, alignItems: 'center', gap: 4 },
    targetRow: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    targetList: { flexGrow: 0, flexShrink: 1 },
    targets: { gap: 4 },
    add: {
      width: 44,
      height: 44,
      borderWidth: 2,
      borderStyle: 'dashed',
      borderRadius: borderRadius.md,
      borderColor: colors.textAccent,
    },
    plus: { fontSize: 20, fontWeight: typography.weights.bold, color: colors.textAccent },
    close: { width: 44, height: 44 },
    closeText: { fontSize: 24, color: colors.text },
  }),
);

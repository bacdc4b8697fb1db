import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { AthleteTabs, useHasAthleteTabs } from '../controls/AthleteTabs';
import { Corrections } from '../controls/Corrections';
import { Laps } from '../controls/Laps';
import { Score } from '../controls/Score';
import { AthleteSelector, EventSelector } from '../controls/Selectors';
import { ShootingPosition } from '../controls/ShootingPosition';
import { StanceButtons } from '../controls/StanceButtons';
import { ShotButton, TimerControls, TimerSum, TimerText } from '../controls/TimerControls';
import { TypeButtons } from '../controls/TypeButtons';
import { UndoButton } from '../controls/UndoButton';
import { WindControl } from '../controls/WindControl';
import { TargetArea } from '../TargetArea';
import { TargetStrip } from '../TargetStrip';
import { useDisplaySetting, useIsReadOnly } from '../useRecorder';
import type { LayoutProps } from './LayoutProps';

const layout = 'tabletLandscape';

export function TabletLandscape({ onSelectAthlete, onSelectEvent }: LayoutProps) {
  const styles = useStyles();
  const isReadOnly = useIsReadOnly();
  return (
    <View style={styles.row}>
      <View style={styles.main}>
        <View style={styles.top}>
          <AthleteSelector layout={layout} onPress={onSelectAthlete} />
          <EventSelector layout={layout} onPress={onSelectEvent} />
          <View style={styles.gap} />
          <View style={styles.scorePill}>
            <Score style={styles.score} />
          </View>
          {!isReadOnly && <UndoButton layout={layout} />}
        </View>
        <TargetArea isTablet />
        <View style={styles.strip}>
          <TargetStrip layout={layout} onSelectAthlete={onSelectAthlete} />
        </View>
      </View>
      {!isReadOnly && <Sidebar />}
    </View>
  );
}

function Sidebar() {
  const { t } = useTranslation();
  const styles = useStyles();
  const hasTabs = useHasAthleteTabs();
  const isTimerHidden = useDisplaySetting('hideTimer');
  return (
    <View style={styles.sidebar}>
      <Labelled label={t('shooting.shootingType')}>
        <View style={styles.buttons}>
          <TypeButtons layout={layout} />
        </View>
      </Labelled>
      <Labelled label={t('shooting.stance')}>
        <View style={styles.buttons}>
          <StanceButtons layout={layout} />
        </View>
      </Labelled>
      {hasTabs && (
        <>
          <Text style={styles.label}>{t('athletes.athletes')}</Text>
          <AthleteTabs isVertical />
        </>
      )}
      <View style={styles.pair}>
        <Labelled label={t('shooting.correction')}>
          <Corrections layout={layout} />
        </Labelled>
        <Labelled label={t('shooting.lane')}>
          <ShootingPosition />
        </Labelled>
      </View>
      <View style={styles.wind}>
        <WindControl size="small" />
      </View>
      {!isTimerHidden && <TimerBlock />}
    </View>
  );
}

function Labelled({ label, children }: { label: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View>
      <Text style={styles.label}>{label}</Text>
      {children}
    </View>
  );
}

function TimerBlock() {
  const styles = useStyles();
  const showsSums = useDisplaySetting('showSplitSum');
  const takesLapsWithShots = useDisplaySetting('timerAutoSplit');
  return (
    <View style={styles.timer}>
      <View style={styles.timerControls}>
        <TimerControls layout={layout} />
        <ShotButton layout={layout} takesLapsWithShots={takesLapsWithShots} />
      </View>
      <TimerText layout={layout} />
      {showsSums && <TimerSum layout={layout} />}
      <Laps layout={layout} showsSums={showsSums} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flex: 1, flexDirection: 'row' },
    main: { flex: 1 },
    top: { flexDirection: 'row', alignItems: 'center', gap: 8, padding: 8 },
    gap: { flex: 1 },
    scorePill: {
      paddingHorizontal: 12,
      paddingVertical: 4,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    score: { fontSize: 14, fontWeight: typography.weights.bold, color: colors.textDark },
    strip: {
      flexDirection: 'row',
      paddingHorizontal: 8,
      paddingVertical: 4,
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
    },
    sidebar: {
      gap: 8,
      width: 260,
      padding: 8,
      borderLeftWidth: 1,
      borderLeftColor: colors.surfaceLight,
    },
    label: { ...typography.label, marginBottom: 4, color: colors.textSecondary },
    buttons: { flexDirection: 'row', gap: 4 },
    pair: { flexDirection: 'row', justifyContent: 'space-between' },
    wind: { alignItems: 'center' },
    timer: {
      flex: 1,
      minHeight: 136,
      padding: 8,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    timerControls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  }),
);

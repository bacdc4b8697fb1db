import { StyleSheet, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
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
import type { LayoutProps } from './LayoutProps';
import { ShotTimerRow } from './ShotTimerRow';

const HEIGHT_WITH_CORRECTIONS = 600;
const HEIGHT_WITH_WIND = 700;

export function PhonePortrait({ onSelectAthlete, onSelectEvent }: LayoutProps) {
  const styles = useStyles();
  const { height } = useResponsive();
  const isReadOnly = useIsReadOnly();
  const isTimerHidden = useDisplaySetting('hideTimer');
  const showsSums = useDisplaySetting('showSplitSum');
  const hasTabs = useHasAthleteTabs();
  return (
    <View style={styles.column}>
      <View style={styles.selectors}>
        <AthleteSelector layout="phone" onPress={onSelectAthlete} />
        <EventSelector layout="phone" onPress={onSelectEvent} />
      </View>
      <View style={styles.choices}>
        <TypeButtons layout="phone" disabled={isReadOnly} />
        <StanceButtons layout="phone" disabled={isReadOnly} />
        {!isReadOnly && <UndoButton layout="phone" />}
      </View>
      {hasTabs && <AthleteTabs />}
      <TargetArea />
      {!isReadOnly && (
        <View style={styles.controls}>
          {!isTimerHidden && <ShotTimerRow layout="phone" />}
          <Laps layout="phone" showsSums={showsSums} />
          {height >= HEIGHT_WITH_CORRECTIONS && (
            <View style={styles.settings}>
              <Corrections layout="phone" />
              {height >= HEIGHT_WITH_WIND && (
                <>
                  <View style={styles.divider} />
                  <WindControl size="xs" />
                </>
              )}
            </View>
          )}
        </View>
      )}
      <View style={styles.strip}>
        <TargetStrip layout="phone" onSelectAthlete={onSelectAthlete} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { flex: 1 },
    selectors: { flexDirection: 'row', gap: 8, paddingHorizontal: 8 },
    choices: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4 },
    controls: { paddingHorizontal: 8 },
    settings: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 4,
    },
    divider: { width: 1, height: 36, backgroundColor: colors.surfaceLight },
    strip: {
      flexDirection: 'row',
      paddingHorizontal: 4,
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
    },
  }),
);

import { useNavigation } from '@react-navigation/native';
import IconChecklist from '@tabler/icons-react-native/IconChecklist';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { onTakeOver } from '@/data/readAfresh';
import { useStore } from '@/data/store/useStore';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { Pressable } from '@/ui/components/Pressable';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { DownloadIcon } from '@/ui/icons/actionIcons';
import { DiaryIcon, SettingsIcon } from '@/ui/icons/areaIcons';
import { LockIcon } from '@/ui/icons/deviceIcons';
import { useResponsive } from '@/ui/responsive';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ExportModal } from './ExportModal';
import { LapList } from './LapList';
import { LapNoteModal } from './LapNoteModal';
import { loadStopwatchDiarySaveRecord, type StopwatchSaveRecord } from './model/saveRecord';
import type { StopwatchLap } from './model/stopwatchState';
import {
  loadStopwatchSettings,
  type StopwatchSettings,
  saveStopwatchSettings,
} from './model/stopwatchStorage';
import { SaveToDiaryModal } from './SaveToDiaryModal';
import { StopwatchControls } from './StopwatchControls';
import { StopwatchDisplay } from './StopwatchDisplay';
import { StopwatchSettingsModal } from './StopwatchSettingsModal';
import { useStopwatch } from './useStopwatch';

export function StopwatchScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation();
  const { isTablet, isLandscape, contentMaxWidth } = useResponsive();
  const { stopwatch, sessionId, status, laps, isKept, ...figures } = useStopwatch();
  /** Null until they were read: what is written before would replace them. */
  const [settings, setSettings] = useState<StopwatchSettings | null>(null);
  const [opened, setOpened] = useState<'diary' | 'export' | 'settings' | null>(null);
  const [saved, setSaved] = useState<StopwatchSaveRecord | null>(null);
  const [notedLap, setNotedLap] = useState<StopwatchLap | null>(null);

  useEffect(() => {
    const read = async () => {
      setSettings(await loadStopwatchSettings());
      await stopwatch.loadState();
      setSaved(await loadStopwatchDiarySaveRecord());
    };
    void read();
    return onTakeOver(read);
  }, [stopwatch]);

  const changeSettings = (next: StopwatchSettings) => {
    setSettings(next);
    void saveStopwatchSettings(next);
  };
  const column = {
    maxWidth: contentMaxWidth,
    padding: isTablet ? spacing.lg : spacing.md,
    paddingTop: 0,
  };
  const close = () => setOpened(null);
  const hasLaps = laps.length > 0;
  // The stopwatch stays when another user signs in, whose diary lacks the entry.
  const isAthleteHere = useStore(({ athletes }) =>
    athletes.some(({ id }) => id === saved?.athleteId),
  );
  const alreadySaved = sessionId !== '' && saved?.stopwatchId === sessionId && isAthleteHere;

  return (
    <ScreenFrame
      needsNoRecords
      title={t('training.stopwatch')}
      onBack={navigation.goBack}
      actions={
        <>
          <HeaderButton
            Icon={alreadySaved ? IconChecklist : DiaryIcon}
            label={
              alreadySaved
                ? `${t('stopwatch.saveToDiary')}, ${t('stopwatch.alreadySavedTitle')}`
                : t('stopwatch.saveToDiary')
            }
            disabled={!hasLaps}
            onPress={() => setOpened('diary')}
          />
          <HeaderButton
            Icon={DownloadIcon}
            label={t('stopwatch.export')}
            disabled={!hasLaps}
            onPress={() => setOpened('export')}
          />
          <HeaderButton
            Icon={SettingsIcon}
            label={t('stopwatch.settings')}
            disabled={!settings}
            onPress={() => setOpened('settings')}
          />
        </>
      }
    >
      {settings && (
        <>
          <View style={[styles.content, column, isLandscape && styles.sideBySide]}>
            <View style={[styles.watch, isLandscape && styles.half]}>
              <StopwatchDisplay stopwatch={stopwatch} settings={settings} />
              {settings.lockScreen && (
                <Unlock onPress={() => changeSettings({ ...settings, lockScreen: false })} />
              )}
              <StopwatchControls
                stopwatch={stopwatch}
                status={status}
                hasLaps={hasLaps}
                isLocked={settings.lockScreen}
              />
              {!isKept && (
                <Text {...spokenAlert} style={styles.notKept}>
                  {t('stopwatch.notKept')}
                </Text>
              )}
            </View>
            <LapList {...figures} laps={laps} settings={settings} onEditNote={setNotedLap} />
          </View>
          <StopwatchSettingsModal
            visible={opened === 'settings'}
            settings={settings}
            onChange={changeSettings}
            onClose={close}
          />
        </>
      )}
      <SaveToDiaryModal
        visible={opened === 'diary'}
        stopwatch={stopwatch}
        alreadySaved={alreadySaved}
        onSaved={setSaved}
        onClose={close}
      />
      <ExportModal visible={opened === 'export'} stopwatch={stopwatch} onClose={close} />
      <LapNoteModal
        lap={notedLap}
        onSave={stopwatch.updateLapNote}
        onClose={() => setNotedLap(null)}
      />
    </ScreenFrame>
  );
}

/** Where it covers nothing: the laps can be read and noted while the buttons are locked. */
function Unlock({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable role="switch" aria-checked onPress={onPress} style={styles.unlock}>
      <LockIcon size={18} color={colors.textAccent} />
      <Text style={styles.unlockText}>{t('stopwatch.lockScreen')}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    content: { flex: 1, alignSelf: 'center', width: '100%', gap: spacing.md },
    sideBySide: { flexDirection: 'row' },
    watch: { gap: spacing.sm },
    half: { flex: 1 },
    notKept: { ...typography.caption, textAlign: 'center', color: colors.textError },
    unlock: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'center',
      gap: spacing.sm,
      minHeight: 44,
      paddingHorizontal: spacing.lg,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    unlockText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);

import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { onTakeOver } from '@/data/readAfresh';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import { spacing } from '@/ui/theme/tokens';
import { ToolScreen } from '../ToolScreen';
import { useKeptAwake } from '../useKeptAwake';
import { ClockFace } from './ClockFace';
import { ClockMirrorButton, ClockMirrorProblem, useClockMirror } from './ClockMirror';
import { ClockSettingRows } from './ClockSettingRows';
import { type ClockSettings, loadClockSettings, saveClockSettings } from './model/clockSettings';
import { useClockSounds } from './useClockSounds';

/** The time of day, the time to a start or since it, with beeps at even intervals. */
export function ClockScreen() {
  const { t } = useTranslation();
  /** Null until they were read: what is written before would replace them. */
  const [settings, setSettings] = useState<ClockSettings | null>(null);
  /** In milliseconds; each opening begins without one. */
  const [startAt, setStartAt] = useState<number | null>(null);

  useEffect(() => {
    const read = async () => setSettings(await loadClockSettings());
    void read();
    return onTakeOver(read);
  }, []);
  useClockSounds(settings, startAt);
  useKeptAwake(startAt !== null || Boolean(settings?.selectedInterval));

  useUnsavedChangesGuard({
    values: { startAt },
    texts: {
      title: t('training.leaveClock'),
      message: t('training.leaveClockMessage'),
      cancelText: t('common.stayOnPage'),
      confirmText: t('training.leaveClockNow'),
    },
  });

  const mirror = useClockMirror(startAt);

  const changeSettings = (changes: Partial<ClockSettings>) => {
    if (!settings) return;
    const next = { ...settings, ...changes };
    setSettings(next);
    void saveClockSettings(next);
  };

  return (
    <ToolScreen
      title={t('training.clock')}
      action={<ClockMirrorButton mirror={mirror} />}
      settings={
        settings && (
          <ClockSettingRows
            settings={settings}
            startAt={startAt}
            onChange={changeSettings}
            onStartAt={setStartAt}
          />
        )
      }
    >
      {settings && (
        <View style={styles.content}>
          <ClockMirrorProblem mirror={mirror} />
          <ClockFace startAt={startAt} settings={settings} />
        </View>
      )}
    </ToolScreen>
  );
}

const styles = StyleSheet.create({ content: { flex: 1, padding: spacing.md, paddingTop: 0 } });

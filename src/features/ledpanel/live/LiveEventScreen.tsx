import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useKeptAwake } from '@/features/tools/useKeptAwake';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { haptics } from '@/ui/haptics';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import { spacing } from '@/ui/theme/tokens';
import { ClockMode } from './ClockMode';
import { LiveMapBanner } from './LiveMapBanner';
import { LiveMapSection } from './LiveMapSection';
import { PanelStatus } from './PanelStatus';
import { TextMode } from './TextMode';
import { TrackMode } from './TrackMode';
import { useLiveSharing, useSentPositions } from './useLiveSharing';
import { useTrackRun } from './useTrackRun';

type Mode = 'track' | 'clock' | 'text';

/** The panel by the track: time and distance, a clock or a word; and the rider's place on a live map. */
export function LiveEventScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const [mode, setMode] = useState<Mode>('track');
  // Here, so that they outlast another mode.
  const [message, setMessage] = useState('');
  const [clockFace, setClockFace] = useState(0);
  const sharing = useLiveSharing();
  // A phone whose display is off sends no positions.
  useKeptAwake(sharing.isOn);
  const run = useTrackRun(sharing.isOn);
  useSentPositions(sharing.isLive, run.ride.source, run.told);
  useUnsavedChangesGuard({
    values: { isRunning: run.clock.isRunning },
    texts: {
      title: t('liveEvent.leaveTitle'),
      message: t('liveEvent.leaveMessage'),
      cancelText: t('common.stayOnPage'),
      confirmText: t('liveEvent.stop'),
    },
  });
  return (
    <ScreenFrame
      needsNoRecords
      scrolls
      title={t('training.liveEvent')}
      onBack={() => navigation.goBack()}
    >
      <View style={styles.content}>
        <LiveMapBanner sharing={sharing} gps={run.ride.status} />
        <PanelStatus />
        <SegmentTabs<Mode>
          isInset
          tabs={(['track', 'clock', 'text'] as const).map((key) => ({
            key,
            label: t(`liveEvent.mode.${key}`),
          }))}
          selectedKey={mode}
          onSelect={(next) => {
            haptics.light();
            setMode(next);
          }}
        />
        {mode === 'track' && <TrackMode run={run} />}
        {mode === 'clock' && <ClockMode face={clockFace} onChange={setClockFace} />}
        {mode === 'text' && <TextMode message={message} onChange={setMessage} />}
        <LiveMapSection sharing={sharing} onLeave={run.forget} />
      </View>
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({ content: { gap: spacing.lg } });

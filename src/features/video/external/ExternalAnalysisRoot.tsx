import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AnnotationCanvas } from '../annotations/AnnotationCanvas';
import { useVideoAnalyzerNative } from '../engine/registry';
import { contentRectPx } from '../model/annotationSpace';
import { frameToTime } from '../model/frameClock';
import { PlaybackContext } from '../viewer/playbackContext';
import { ExternalFrameView } from './ExternalFrameView';

/** What a second display shows: the clip and its drawings, as the analysis screen says. */
export function ExternalAnalysisRoot() {
  const analysis = useStore((state) => state.externalAnalysis);
  const project = useStore((state) => analysis && state.getVideoProjectById(analysis.projectId));
  const { realVideo } = useVideoAnalyzerNative();
  const [area, setArea] = useState({ width: 0, height: 0 });
  const livePlayback = analysis?.playing ?? false;
  const playback = useMemo(() => ({ livePlayback }), [livePlayback]);

  const slot = analysis && project?.slots[analysis.slotIndex];
  const frame = analysis?.frameIndex ?? 0;
  const box = slot && contentRectPx(slot.video.width, slot.video.height, area.width, area.height);
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) =>
        setArea({ width: layout.width, height: layout.height })
      }
      style={styles.screen}
    >
      {slot && box && box.width > 0 && (
        <>
          <View style={[styles.box, box]}>
            {realVideo && (
              <PlaybackContext value={playback}>
                <ExternalFrameView video={slot.video} index={frame} />
              </PlaybackContext>
            )}
            <AnnotationCanvas
              annotations={slot.annotations}
              time={frameToTime(frame, slot.video.fps)}
              width={box.width}
              height={box.height}
            />
          </View>
          <Text style={styles.readout}>{`f.${frame}`}</Text>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: '#000000' },
  box: { position: 'absolute' },
  readout: {
    position: 'absolute',
    right: 20,
    bottom: 16,
    color: 'rgba(255,255,255,0.35)',
    fontSize: 18,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
  },
});

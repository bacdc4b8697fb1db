import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { AnnotationCanvas } from '../annotations/AnnotationCanvas';
import { contentRectPx } from '../model/annotationSpace';
import type { VideoRef } from '../model/videoProject';
import { LiveFrameView } from '../viewer/LiveFrameView';
import { PlaybackContext } from '../viewer/playbackContext';
import type { ClipState } from '../viewer/useClip';
import { PICTURE_EDGE } from './ClipViewer';

interface Props {
  video: VideoRef;
  clip: ClipState;
  isPlaying: boolean;
  /** Of the picture on which it lies. */
  width: number;
  height: number;
}

/** Clip B over clip A, in the shape that it has. */
export function ClipGhost({ video, clip, isPlaying, width, height }: Props) {
  const place = contentRectPx(video.width, video.height, width, height);
  const { index, time } = clip.controller;
  const playback = useMemo(() => ({ livePlayback: isPlaying }), [isPlaying]);
  return (
    <PlaybackContext value={playback}>
      <View style={[styles.ghost, place]}>
        {clip.hasLivePicture && (
          <LiveFrameView video={video} index={index} maxEdge={PICTURE_EDGE} />
        )}
        <AnnotationCanvas
          annotations={clip.annotations}
          time={time}
          width={place.width}
          height={place.height}
        />
      </View>
    </PlaybackContext>
  );
}

const styles = StyleSheet.create({ ghost: { position: 'absolute' } });

import { lazy, type ReactNode, Suspense, useContext, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { logger } from '@/shared/logger';
import { spacing, typography } from '@/ui/theme/tokens';
import { whyUnreadable } from '../engine/whyUnreadable';
import type { VideoRef } from '../model/videoProject';
import { PlaybackContext } from './playbackContext';

const Picture = lazy(async () => ({
  default: (await import('@/platform/video/videoEngine')).videoEngine.Picture,
}));

export interface ClipFrameProps {
  video: VideoRef;
  index: number;
  /** Pixels of the longer edge. */
  maxEdge?: number;
}

/** The clip's real picture at a frame. It has a decoder only while it is active. */
export function ClipFrame(props: ClipFrameProps & { isActive: boolean }) {
  const { video, index, maxEdge, isActive } = props;
  const { t } = useTranslation();
  const { livePlayback, onPlayed } = useContext(PlaybackContext);
  const { path, isGone } = useLocalPath(video.videoId);
  const [failure, setFailure] = useState<{ videoId: string; cause: unknown }>();

  if (isGone) return <Notice>{t('videoAnalyzer.couldNotOpenVideo')}</Notice>;
  if (failure?.videoId === video.videoId) return <Notice>{whyUnreadable(failure.cause)}</Notice>;
  const spinner = <ActivityIndicator color="#FFFFFF" style={styles.middle} />;
  if (!path) return spinner;
  if (!isActive) return null;
  return (
    <Suspense fallback={spinner}>
      <Picture
        path={path}
        fps={video.fps}
        index={index}
        live={livePlayback}
        onPlayed={onPlayed}
        maxEdge={maxEdge}
        onFailure={(cause) => {
          logger.error('[VideoAnalyzer] player failed:', cause);
          setFailure({ videoId: video.videoId, cause });
        }}
      />
    </Suspense>
  );
}

/** By `videoId`: a clip that another view draws anew shows at once, and is looked for meanwhile. */
const lastPaths = new Map<string, string | null>();

function useLocalPath(videoId: string) {
  const [found, setFound] = useState<{ videoId: string; path: string | null }>();
  useEffect(() => {
    let isOld = false;
    void videoLibrary
      .resolveLocalVideoPath(videoId)
      .catch(() => null)
      .then((path) => {
        lastPaths.set(videoId, path);
        if (!isOld) setFound({ videoId, path });
      });
    return () => {
      isOld = true;
    };
  }, [videoId]);
  const path = found?.videoId === videoId ? found.path : lastPaths.get(videoId);
  return { path, isGone: path === null };
}

function Notice({ children }: { children: ReactNode }) {
  return (
    <View style={styles.middle}>
      <Text style={styles.notice}>{children}</Text>
    </View>
  );
}

// On black in both palettes.
const styles = StyleSheet.create({
  middle: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  notice: { ...typography.body, color: '#FFFFFF', textAlign: 'center', padding: spacing.lg },
});

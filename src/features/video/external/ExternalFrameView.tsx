import type { VideoRef } from '../model/videoProject';
import { ClipFrame } from '../viewer/ClipFrame';
import { useIsInForeground } from '../viewer/useScreenActive';

/** On a display that has no screens of its own, so that none has to be in front. */
export function ExternalFrameView({ video, index }: { video: VideoRef; index: number }) {
  return <ClipFrame video={video} index={index} isActive={useIsInForeground()} />;
}

import { useEffect, useState } from 'react';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { fingerprintMatches } from '../model/slotIdentity';
import type { VideoSlot } from '../model/videoProject';

type SlotAvailability = 'checking' | 'available' | 'unavailable';

/** Whether the device still has the slot's clip, and not another one in its place. */
export function useSlotAvailability(slot: VideoSlot | undefined): SlotAvailability {
  const videoId = slot?.video.videoId;
  const { sizeBytes = 0, durationMs = 0 } = slot?.video.fingerprint ?? {};
  const clip = `${sizeBytes} ${durationMs} ${videoId}`;
  const [checked, setChecked] = useState<{ clip: string; isThere: boolean }>();

  useEffect(() => {
    if (!videoId) return;
    let isOld = false;
    void isThere(videoId, { sizeBytes, durationMs, frameCount: 0 })
      .catch(() => false)
      .then((isThere) => !isOld && setChecked({ clip, isThere }));
    return () => {
      isOld = true;
    };
  }, [clip, videoId, sizeBytes, durationMs]);

  if (!videoId) return 'available';
  if (checked?.clip !== clip) return 'checking';
  return checked.isThere ? 'available' : 'unavailable';
}

async function isThere(videoId: string, stored: VideoSlot['video']['fingerprint']) {
  if (!(await videoLibrary.resolveLocalVideoPath(videoId))) return false;
  const sizeBytes = await videoLibrary.sizeOf(videoId).catch(() => 0);
  const isUnknown = !(sizeBytes > 0 && stored.sizeBytes > 0);
  return isUnknown || fingerprintMatches(stored, { ...stored, sizeBytes });
}

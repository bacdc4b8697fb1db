import { useEffect, useState } from 'react';
import { discardPicked } from '@/platform/discardPicked';
import { pickPhoto, shrinkPhoto } from '@/platform/imagePicker';
import { openCv } from '@/platform/openCv';
import { logger } from '@/shared/logger';
import { toError } from '@/ui/hooks/toError';
import { type BiathlonHit, classifyBiathlonHits, withoutGrain } from './model/classifyBiathlonHits';
import { analyzeContours } from './model/contours';
import { detectPaperTarget, type PaperTargetResult } from './model/detectPaperTarget';

export interface Detection {
  photoUri: string;
  maskBase64?: string;
  width: number;
  height: number;
  contourCount: number;
  ms: number;
  /** Of a paper target, or else of a board. */
  paper?: PaperTargetResult;
  hits?: BiathlonHit[];
}

/** Larger photos take longer and show no more holes. */
const PHOTO = { maxSide: 1600, quality: 0.9 };

export function useShotDetection() {
  const [isRunning, setRunning] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [detection, setDetection] = useState<Detection | null>(null);
  useEffect(() => openCv.release, []);
  const photoUri = detection?.photoUri;
  useEffect(() => {
    if (photoUri) return () => discardPicked(photoUri);
  }, [photoUri]);

  const detect = async (kind: 'paper' | 'board') => {
    setError(null);
    const leftOver: string[] = [];
    try {
      const picked = await pickPhoto('library');
      if (!picked || typeof picked === 'string') return;
      setRunning(true);
      leftOver.push(picked.uri);
      // What is measured is also shown: the copy lies as one sees it.
      const { uri } = await shrinkPhoto(picked, PHOTO);
      leftOver.push(uri);
      const start = Date.now();
      const found = await openCv.extractContours(uri, kind === 'paper' ? 'dark' : 'bright');
      if (found.error !== undefined) {
        setError(found.error);
        setDetection(null);
        return;
      }
      const { imageWidth: width, imageHeight: height } = found;
      const metrics = analyzeContours(found.contours);
      const outcome =
        kind === 'paper'
          ? { paper: detectPaperTarget(metrics, width, height) }
          : { hits: classifyBiathlonHits(withoutGrain(metrics, width)) };
      setDetection({
        ...outcome,
        photoUri: uri,
        maskBase64: found.debugMaskBase64,
        width,
        height,
        contourCount: metrics.length,
        ms: Date.now() - start,
      });
      // It is shown until the next one.
      leftOver.pop();
    } catch (failure) {
      logger.error('[ShotDetectionSpike] detect failed', failure);
      setError(toError(failure).message);
    } finally {
      leftOver.forEach(discardPicked);
      setRunning(false);
    }
  };
  return { isRunning, error, clearError: () => setError(null), detection, detect };
}

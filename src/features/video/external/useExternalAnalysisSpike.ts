import { useEffect } from 'react';
import { useStore } from '@/data/store/useStore';
import { externalDisplay } from '@/platform/externalDisplay';
import { logger } from '@/shared/logger';
import type { ExternalAnalysisState } from '../model/externalAnalysis';
import { EXTERNAL_ANALYSIS } from './externalRoot';

/** Shows on a connected display what the analysis screen shows, as long as that is open. */
export function useExternalAnalysisSpike(record: ExternalAnalysisState | null): void {
  const { projectId, slotIndex, frameIndex, playing } = record ?? {};
  useEffect(() => {
    const { setExternalAnalysis } = useStore.getState();
    setExternalAnalysis(
      projectId === undefined
        ? null
        : { projectId, slotIndex: slotIndex!, frameIndex: frameIndex!, playing: playing! },
    );
  }, [projectId, slotIndex, frameIndex, playing]);

  useEffect(() => {
    let isOpen = true;
    const note = (error: unknown) => logger.debug('[ExternalAnalysis] No display:', error);
    const claim = async () => {
      if (!(await externalDisplay.isConnected()) || !isOpen) return;
      logger.debug('[ExternalAnalysis] claiming external display');
      await externalDisplay.show(EXTERNAL_ANALYSIS);
    };
    claim().catch(note);
    return () => {
      isOpen = false;
      externalDisplay.hide().catch(note);
      useStore.getState().setExternalAnalysis(null);
    };
  }, []);
}

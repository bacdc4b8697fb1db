import { useStore } from '@/data/store/useStore';
import { findCutRecordings } from '@/platform/video/cutRecordings';
import { logger } from '@/shared/logger';
import { placeFilm, type RecordingPlan } from './saveRecording';

const DAY_MS = 24 * 60 * 60 * 1000;
let running: Promise<void> | undefined;

/** What was filmed until the page was reloaded comes where the film was to go. Once the analyses are loaded. */
export function takeUpRecordings(): Promise<void> {
  running ??= takeUp().finally(() => {
    running = undefined;
  });
  return running;
}

async function takeUp(): Promise<void> {
  for (const recording of await findCutRecordings()) {
    try {
      const plan: RecordingPlan = JSON.parse(recording.note);
      if (plan.userId === useStore.getState().user?.id) {
        await placeFilm(await recording.keep(), plan);
      } else if (Date.now() - recording.startedAt.getTime() > DAY_MS) {
        // Until then whoever filmed it may sign in again.
        await recording.discard();
      }
    } catch (error) {
      logger.warn('[VideoAnalyzer] A recording was not taken up:', error);
    }
  }
}

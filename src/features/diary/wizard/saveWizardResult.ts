import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import type { SavedOn } from '@/server/serverFirst';
import { whySaveFailed } from '@/server/whySaveFailed';
import { haptics } from '@/ui/haptics';
import { isRestDay } from '../model/entryWizard';
import {
  type DiaryWizardResult,
  wizardActivitiesToDiaryActivities,
  wizardShootingSessionIds,
} from '../model/wizardResult';
import { saveEntry } from '../saveEntry';

/** Makes the athlete's entry of what the user told. Null when that failed, which the user has been told. */
export async function saveWizardResult(
  result: DiaryWizardResult,
  athleteId: string,
): Promise<SavedOn | null> {
  haptics.medium();
  try {
    const savedOn = await save(result, athleteId);
    haptics.success();
    return savedOn;
  } catch (error) {
    logger.error('[QuickEntryCard] Error saving entry:', error);
    haptics.error();
    showDialog({ title: i18n.t('common.error'), message: whySaveFailed(error) });
    return null;
  }
}

function save(result: DiaryWizardResult, athleteId: string): Promise<SavedOn> {
  const { entryId, activities } = result;
  const { user } = useStore.getState();
  const [first] = activities;
  const type = first?.activityType ?? 'other';
  return saveEntry({
    id: entryId,
    userId: user?.id ?? '',
    changes: {
      athlete_id: athleteId,
      entry_date: result.entryDate,
      entry_time: result.entryTime,
      title: first?.customActivityName ?? i18n.t(`diary.activityTypes.${type}`),
      content: result.notes.trim() || null,
      entry_type: isRestDay(activities) ? 'rest_day' : 'training',
      visibility: user?.diary_default_visibility || 'coach',
      activity_type: type,
      distance_km: first?.distanceKm || null,
      duration_minutes: first?.durationMinutes || null,
      mood: result.mood,
      energy_level: result.energy,
      temperature: result.temperatureC,
      humidity: result.humidityPercent,
      weather: result.weather,
      shooting_session_ids: [...new Set(wizardShootingSessionIds(activities))],
    },
    activities: wizardActivitiesToDiaryActivities(activities, entryId),
    planCheckIns: result.planCheckIns,
  });
}

import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import { i18n } from '@/i18n';
import type { SavedOn } from '@/server/serverFirst';
import { isRestDay } from '../model/entryWizard';
import {
  type DiaryWizardResult,
  wizardActivitiesToDiaryActivities,
  wizardShootingSessionIds,
} from '../model/wizardResult';
import { saveEntry } from '../saveEntry';

/** Makes the athlete's entry of what the user told. */
export function saveWizardResult(result: DiaryWizardResult, athleteId: string): Promise<SavedOn> {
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
      entry_time: result.entryTime || null,
      title: first?.customActivityName ?? i18n.t(`diary.activityTypes.${type}`),
      content: result.notes.trim() || null,
      entry_type: isRestDay(activities) ? 'rest_day' : 'training',
      visibility: usualVisibility(user),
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

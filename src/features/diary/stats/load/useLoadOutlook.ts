import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { apiClient } from '@/server/apiClient';
import { useServerReport } from '@/ui/hooks/useServerReport';

/** What lies ahead of the load chart; asked for when its chip is first pressed. */
export function useLoadOutlook(athleteId: string) {
  // The forecast's advice is a text.
  const { language } = useTranslation().i18n;
  return {
    forecast: useOutlook({
      key: [athleteId, language].join(),
      ask: () => apiClient.getDiaryPMCForecast(athleteId),
      logText: '[PMCChart] Failed to fetch forecast:',
    }),
    plan: useOutlook({
      key: athleteId,
      ask: () => apiClient.getDiaryPMCPlannedProjection(athleteId),
      logText: '[PMCChart] Failed to fetch planned projection:',
    }),
  };
}

function useOutlook<Data>(request: Parameters<typeof useServerReport<Data>>[0]) {
  const [isOn, setIsOn] = useState(false);
  const { data, isLoading } = useServerReport({
    ...request,
    isWanted: isOn,
    onFailure: () => setIsOn(false),
  });
  const chip = { isOn, isBusy: isLoading, onPress: () => setIsOn(!isOn) };
  return { data, isOn, isLoading, chip };
}

export const health = {
  dataTypes: {
    sleep: 'Sommeil',
    fitnessMetrics: 'Mesures de forme',
  },
  sleep: { title: 'Sommeil', stages: { deep: 'Profond', rem: 'Paradoxal' } },
  metrics: { weight: 'Poids', restingHr: 'FC au repos' },
  chart: {
    tapHint: 'Toucher un point pour voir sa valeur',
    windowDays_one: '{{count}} j',
    windowDays_many: '{{count}} j',
    windowDays_other: '{{count}} j',
  },
  workouts: { imported: 'Importé depuis Santé Connect' },
  storeStatus: {
    available: 'Health Connect est prêt',
    not_installed: 'Health Connect n’est pas installé. Vous le trouverez sur le Google Play Store.',
    update_required: 'Health Connect doit être mis à jour depuis le Google Play Store.',
    error: 'Health Connect ne répond pas sur cet appareil.',
  },
};

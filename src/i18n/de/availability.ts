export const availability = {
  title: 'Verfügbarkeit',
  available: 'Verfügbar',
  availableHint: 'Nichts eingetragen. Ihr Trainer sieht die üblichen Werte.',
  states: {
    away: 'Abwesend',
    injured: 'Verletzt',
    ill: 'Krank',
    unavailable: 'Nicht verfügbar',
  },
  record: 'Eintragen',
  imBack: 'Ich bin wieder da',
  availableAgain: 'Wieder verfügbar',
  availableTomorrow: 'Ab morgen wieder verfügbar',
  from: 'Von',
  until: 'Bis',
  addEndDate: 'Enddatum hinzufügen',
  openEndedHint:
    'Wenn Sie das Ende noch nicht kennen, lassen Sie es offen. Beenden können Sie den Eintrag jederzeit.',
  notePlaceholder: 'Notiz (optional)',
  save: 'Speichern',
  saveError:
    'Speichern fehlgeschlagen. Der Eintrag bleibt auf diesem Gerät und wird später synchronisiert.',
  endBeforeStart: 'Das Ende darf nicht vor dem Beginn liegen.',
  sinceOpen: 'Seit {{date}} · noch offen',
  notSyncedYet: 'Noch nicht synchronisiert',
  history: 'Verlauf',
  noHistory: 'Noch nichts eingetragen.',
  deleteTitle: 'Diesen Eintrag löschen?',
  deleteWarning:
    'Er verschwindet endgültig aus dem Verlauf. Wenn Sie wieder da sind, beenden Sie ihn stattdessen.',
  privacyAway: 'Ihr Trainer sieht, dass Sie abwesend sind. Das ist keine Gesundheitsangabe.',
  privacyHealth:
    'Ihr Trainer sieht, dass Sie nicht verfügbar sind. Den Grund sieht er nur, wenn Sie ihn mitteilen oder wenn er ihn selbst eingetragen hat.',
};

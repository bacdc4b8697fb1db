export const availability = {
  title: 'Dostępność',
  available: 'Do dyspozycji',
  availableHint: 'Nic nie zapisano. Trener widzi zwykłe dane.',
  states: {
    away: 'Wyjazd',
    injured: 'Kontuzja',
    ill: 'Choroba',
    unavailable: 'Poza treningiem',
  },
  record: 'Zapisz nieobecność',
  imBack: 'Już jestem',
  availableAgain: 'Znów do dyspozycji',
  availableTomorrow: 'Od jutra znów do dyspozycji',
  from: 'Od',
  until: 'Do',
  addEndDate: 'Dodaj datę końca',
  openEndedHint:
    'Jeśli nie znasz jeszcze daty końca, pomiń ją. Wpis można zakończyć w każdej chwili.',
  notePlaceholder: 'Notatka (opcjonalnie)',
  save: 'Zapisz',
  saveError: 'Nie udało się zapisać. Wpis zostaje na tym telefonie i zostanie wysłany później.',
  endBeforeStart: 'Koniec nie może być przed początkiem.',
  sinceOpen: 'Od {{date}} · nadal trwa',
  notSyncedYet: 'Jeszcze niewysłane',
  history: 'Historia',
  noHistory: 'Nic jeszcze nie zapisano.',
  deleteTitle: 'Usunąć ten wpis?',
  deleteWarning:
    'Wpis zniknie z historii na zawsze. Jeśli nieobecność się skończyła, wystarczy go zakończyć.',
  privacyAway: 'Trener widzi, że jesteś na wyjeździe. To nie jest informacja o zdrowiu.',
  privacyHealth:
    'Trener widzi, że jesteś poza treningiem. Powód widzi tylko wtedy, gdy mu go podasz albo gdy sam go zapisał.',
};

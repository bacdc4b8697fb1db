export const hrZones = {
  suggestion: {
    title:
      'Najwyższe zmierzone tętno to {{observed}} ud./min, dużo więcej niż {{assumed}}, z którymi liczymy.',
    body: 'Obciążenie liczy się teraz z tętna maksymalnego oszacowanego według wieku. Te strefy wynikają z treningów z ostatniego roku ({{count}}) i pasują do rzeczywistego tętna.',
    body_one:
      'Obciążenie liczy się teraz z tętna maksymalnego oszacowanego według wieku. Te strefy wynikają z {{count}} treningu z ostatniego roku i pasują do rzeczywistego tętna.',
    body_few:
      'Obciążenie liczy się teraz z tętna maksymalnego oszacowanego według wieku. Te strefy wynikają z {{count}} treningów z ostatniego roku i pasują do rzeczywistego tętna.',
    body_many:
      'Obciążenie liczy się teraz z tętna maksymalnego oszacowanego według wieku. Te strefy wynikają z {{count}} treningów z ostatniego roku i pasują do rzeczywistego tętna.',
    body_other:
      'Obciążenie liczy się teraz z tętna maksymalnego oszacowanego według wieku. Te strefy wynikają z {{count}} treningu z ostatniego roku i pasują do rzeczywistego tętna.',
    dated: 'Obowiązuje od dziś. Zapisane już treningi zachowają swoje wartości.',
    accept: 'Ustaw {{bpm}} ud./min',
    notNow: 'Nie teraz',
  },
  title: 'Strefy treningowe',
  subtitle: 'Według stref tętna liczona jest intensywność treningu',
  maxHR: 'Tętno maksymalne',
  calculateFromAge: 'Oblicz według wieku',
  ageBasedValue: '{{maxHR}} ud./min (wzór Tanaki: 208 − 0,7 × wiek)',
  noBirthDate: 'Bez daty urodzenia przyjmujemy {{defaultMaxHR}} ud./min',
  manualMaxHR: 'Wpisz ręcznie',
  bpm: 'ud./min',
  effectiveMaxHR: 'Używane tętno maksymalne',
  zoneThresholds: 'Granice stref',
  thresholdsDescription: 'Do jakiego tętna sięga każda strefa',
  dragToAdjust: 'Przesuń granice na pasku lub wpisz wartości',
  resetToDefaults: 'Przywróć domyślne',
  resetTitle: 'Przywrócić domyślne strefy?',
  resetMessage: 'Wszystkie granice stref wrócą do wartości domyślnych (60/70/80/90%).',
  recalculateZones: 'Oblicz strefy z tętna maksymalnego',
  zones: {
    recovery: 'Regeneracja',
    endurance: 'Baza',
    tempo: 'Tempo',
    threshold: 'Próg',
    vo2max: 'VO2max',
  },
};

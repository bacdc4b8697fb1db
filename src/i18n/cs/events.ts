export const events = {
  eventName: 'Název akce',
  location: 'Místo',
  date: 'Datum',
  eventType: 'Typ akce',
  notes: 'Poznámky',

  searchAthletes: 'Hledat sportovce…',
  viaSharedAthlete: 'Přes sdíleného sportovce',
  types: {
    competition: 'Závody',
    training_camp: 'Soustředění',
    training: 'Trénink',
    other: 'Jiné',
  },
};

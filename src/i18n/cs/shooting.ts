export const shooting = {
  shootings: 'Střelby',
  date: 'Datum',
  time: 'Čas',
  type: 'Typ',
  notes: 'Poznámky',
  hits: 'Zásahy',
  types: { training: 'Trénink', zeroing: 'Nástřel', race: 'Závod' },
};

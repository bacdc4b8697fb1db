export const weather = {
  title: 'Météo',
  temperature: 'Température',
  conditions: 'Conditions',
  sunny: 'Soleil',
  cloudy: 'Nuages',
  rain: 'Pluie',
  snow: 'Neige',
};

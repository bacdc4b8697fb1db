export const weather = {
  title: 'Wetter',
  temperature: 'Temperatur',
  conditions: 'Witterung',
  sunny: 'Sonne',
  cloudy: 'Wolken',
  rain: 'Regen',
  snow: 'Schnee',
};

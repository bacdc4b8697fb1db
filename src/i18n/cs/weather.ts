export const weather = {
  title: 'Počasí',
  temperature: 'Teplota',
  conditions: 'Podmínky',
  sunny: 'Slunečno',
  cloudy: 'Oblačno',
  rain: 'Déšť',
  snow: 'Sníh',
};

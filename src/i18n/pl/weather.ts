export const weather = {
  title: 'Pogoda',
  temperature: 'Temperatura',
  conditions: 'Warunki',
  sunny: 'Słońce',
  cloudy: 'Chmury',
  rain: 'Deszcz',
  snow: 'Śnieg',
};

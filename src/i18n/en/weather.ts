export const weather = {
  title: 'Weather',
  temperature: 'Temperature',
  conditions: 'Conditions',
  sunny: 'Sunny',
  cloudy: 'Cloudy',
  rain: 'Rain',
  snow: 'Snow',
};

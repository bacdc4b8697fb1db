import {
  describeWeather,
  parseWeatherBlob,
  parseWeatherCondition,
  steppedTemperature,
  windBucket,
} from './weather';

test.each([
  { stored: ' Sunny ', condition: 'sunny', label: 'SUNNY' },
  { stored: '{"conditions":"RAIN","temperature":null}', condition: 'rain', label: 'RAIN' },
  { stored: '{"conditions":"snow","temperature":-5}', condition: 'snow', label: 'SNOW, -5°C' },
  { stored: '{"conditions":"FOG"}', condition: null, label: 'Fog' },
  { stored: '{"conditions":" ","temperature":0}', condition: null, label: '0°C' },
  { stored: '{"conditions":4}', condition: null, label: null },
  { stored: '{broken', condition: null, label: null },
  { stored: 'windy and COLD', condition: null, label: 'Windy and COLD' },
  { stored: null, condition: null, label: null },
])('the weather $stored', ({ stored, condition, label }) => {
  expect(parseWeatherCondition(stored)).toBe(condition);
  expect(describeWeather(stored, (known) => known.toUpperCase())).toBe(label);
});

test.each([
  { stored: 'snow', older: 3, weather: { temperature: 3, conditions: 'snow' } },
  { stored: null, older: 0, weather: { temperature: 0, conditions: null } },
  { stored: '{"temperature":-4}', older: 7, weather: { temperature: -4, conditions: null } },
  { stored: '{"temperature":"5"}', older: undefined, weather: null },
  { stored: '', older: Number.NaN, weather: null },
])('$stored beside an older temperature of $older', ({ stored, older, weather }) => {
  expect(parseWeatherBlob(stored, older)).toEqual(weather);
});

test('strength alone tells the winds apart', () => {
  expect([undefined, -2, 2, 3, -6, 7, -10].map(windBucket)).toEqual(
    'calm calm calm moderate moderate strong strong'.split(' '),
  );
});

test.each([
  { from: null, step: 1, to: 1 },
  { from: 38, step: 5, to: 40 },
  { from: -28, step: -5, to: -30 },
  { from: 45, step: -1, to: 40 },
  { from: 2.5, step: 1, to: 3.5 },
])('$step from $from degrees', ({ from, step, to }) => {
  expect(steppedTemperature(from, step)).toBe(to);
});

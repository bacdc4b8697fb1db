import { onlyDecimal, temperatureProblem } from './temperatureInput';

test.each([
  { typed: '36,5', problem: undefined },
  { typed: '42', problem: undefined },
  { typed: '36.5 °C', problem: undefined },
  { typed: '42.01', problem: 'cycle.bbt.invalidRange' },
  { typed: '34.99', problem: 'cycle.bbt.invalidRange' },
  { typed: '.', problem: 'common.invalidNumber' },
  { typed: 'abc', problem: 'common.required' },
])('"$typed" as a temperature: $problem', ({ typed, problem }) => {
  expect(temperatureProblem(onlyDecimal(typed))).toBe(problem);
});

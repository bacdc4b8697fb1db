import type { KindRules } from './kindRules';

export const femaleCycle: KindRules = {
  refusal: ([athlete]) => (athlete?.data.gender === 'female' ? null : 'invalid_gender'),
};

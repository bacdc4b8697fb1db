import { rounded } from '@/shared/rounded';

/** Without what computers add to it: 8.3 − 7.8 is more than 0.5 to them. */
export const changeOf = (value: number, older: number) => rounded(value - older, 1000);

/** Nobody records a day before it. */
export const FIRST_DAY = new Date(2020, 0, 1);

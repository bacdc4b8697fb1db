/** Servers with decimal columns send numbers as texts; what can't be read counts nothing. */
export const readNumber = (value: unknown): number => Number.parseFloat(String(value)) || 0;

export const sumNumbers = (values: readonly unknown[]) =>
  values.reduce<number>((total, value) => total + readNumber(value), 0);

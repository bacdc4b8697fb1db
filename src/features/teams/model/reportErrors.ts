/** What a failed request says of itself, else the fallback. */
export function errorMessageOf(error: unknown, fallback: string): string {
  const { message } = Object(error) as { message?: unknown };
  return (typeof message === 'string' && message) || fallback;
}

export const boardErrorMessage = errorMessageOf;

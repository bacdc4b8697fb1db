type QueryValue = string | number | null | undefined;

/** Leaves out what has no value. */
export function withQuery(path: string, values: Record<string, QueryValue>): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(values)) {
    if (value != null && value !== '') query.append(name, String(value));
  }
  return query.size > 0 ? `${path}?${query}` : path;
}

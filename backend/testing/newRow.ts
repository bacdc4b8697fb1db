import { randomUUID } from 'node:crypto';

/** A record of these fields, by an id of its own. */
export const newRow = <Fields extends object>(fields?: Fields) => ({
  id: randomUUID() as string,
  ...(fields as Fields),
});

type Read = () => Promise<unknown>;

const readers = new Set<Read>();

/**
 * For open screens that keep something in the device's store by themselves: `read` runs when this
 * browser tab takes over from another one, which may have changed it. Gives the function that ends it.
 */
export function onTakeOver(read: Read): () => void {
  readers.add(read);
  return () => readers.delete(read);
}

export const readAfresh: Read = () => Promise.all([...readers].map((read) => read()));

const resters = new Set<() => void>();

/** This browser tab rests from now on, until it takes over again: another one works. */
export function onRest(rest: () => void): () => void {
  resters.add(rest);
  return () => resters.delete(rest);
}

export const tellRest = () => resters.forEach((rest) => void rest());

interface Typing {
  /** Selects it. */
  field: string;
  text: string;
}

/**
 * The time that one key takes the page, until the letter could be painted. Lives in the page, where
 * functions with names of their own would not be known.
 */
export async function pressKeys({ field: selector, text }: Typing): Promise<number> {
  const field = document.querySelector<HTMLInputElement>(selector)!;
  const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!;
  let total = 0;
  for (let length = 1; length <= text.length; length += 1) {
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    set!.call(field, text.slice(0, length));
    field.dispatchEvent(new Event('input', { bubbles: true }));
    await Promise.resolve();
    field.getBoundingClientRect();
    total += performance.now() - start;
  }
  return total / text.length;
}

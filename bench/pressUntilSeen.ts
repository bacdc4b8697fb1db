/** How long it takes, in milliseconds. Lives in the page; `seen` is a selector. */
export async function pressUntilSeen(
  button: HTMLElement | SVGElement,
  seen: string,
): Promise<number> {
  const start = performance.now();
  (button as HTMLElement).click();
  while (!document.querySelector(seen)?.checkVisibility({ visibilityProperty: true })) {
    if (performance.now() - start > 60_000) throw new Error(`Not seen for a minute: ${seen}`);
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - start;
}

/** A button that is on or off: Android tells of a selected one, a browser only of a pressed one. */
export function spokenChoice(isChosen: boolean) {
  return { role: 'button', 'aria-selected': isChosen, 'aria-pressed': isChosen } as const;
}

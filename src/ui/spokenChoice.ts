/** A button that is on or off: Android tells of a selected one, a browser of a pressed one. */
export function spokenChoice(isChosen: boolean) {
  return {
    role: 'button',
    accessibilityState: { selected: isChosen },
    'aria-pressed': isChosen,
  } as const;
}

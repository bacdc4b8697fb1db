// For what appears by itself. Browsers read it out for its role, Android only as a live region, which
// a `Text` there doesn't know by `aria-live`.

/** At once. */
export const spokenAlert = { role: 'alert', accessibilityLiveRegion: 'assertive' } as const;

/** When nothing else is being said. */
export const spokenStatus = { role: 'status', accessibilityLiveRegion: 'polite' } as const;

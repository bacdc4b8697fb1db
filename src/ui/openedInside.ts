/**
 * For the content of a sideways list with `initialScrollIndex`. Where all places fit, nothing scrolls, and
 * without this the places before that one would never be drawn.
 */
export const openedInside = { flexGrow: 1 } as const;

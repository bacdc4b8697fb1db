import { createContext, useContext, useLayoutEffect } from 'react';

/** Points that a button takes in a phone's header, with the gap before it. */
export const HEADER_BUTTON = 46;

/** What stands beside a header's title says there how much room it takes, whichever component it comes from. */
export const HeaderRoom = createContext((_points: number) => () => {});

export function useHeaderRoom(points: number): void {
  const takeRoom = useContext(HeaderRoom);
  useLayoutEffect(() => takeRoom(points), [takeRoom, points]);
}

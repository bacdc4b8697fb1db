import { useCallback, useEffect, useMemo, useRef, useState } from 'react';

const DELAY_MS = 3200;

/** Hides controls that nobody has used for a while. */
export function useAutoHideControls(delayMs = DELAY_MS) {
  const [visible, setVisible] = useState(true);
  const state = useRef<{ timer?: ReturnType<typeof setTimeout>; isHeld: boolean }>({
    isHeld: false,
  }).current;

  const arm = useCallback(() => {
    clearTimeout(state.timer);
    if (!state.isHeld) state.timer = setTimeout(() => setVisible(false), delayMs);
  }, [state, delayMs]);

  useEffect(() => {
    arm();
    return () => clearTimeout(state.timer);
  }, [arm, state]);

  const moves = useMemo(
    () => ({
      poke: () => {
        setVisible(true);
        arm();
      },
      /** While it is on, they stay. */
      hold: (isOn: boolean) => {
        state.isHeld = isOn;
        if (isOn) setVisible(true);
        arm();
      },
    }),
    [arm, state],
  );
  const toggle = () => {
    setVisible(!visible);
    if (visible) clearTimeout(state.timer);
    else arm();
  };
  return { visible, toggle, ...moves };
}

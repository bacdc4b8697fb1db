import { useEffect, useEffectEvent } from 'react';
import type { UseZoomWheel } from './zoomWheel.types';

/** A mouse can't pinch: the wheel zooms while the control key is down, as pinches on a touchpad say. */
export const useZoomWheel: UseZoomWheel = (view, zoom) => {
  const handle = useEffectEvent(zoom);
  useEffect(() => {
    const element = view.current as unknown as HTMLElement;
    const turn = (event: WheelEvent) => {
      if (!event.ctrlKey) return;
      // Else the browser zooms the page.
      event.preventDefault();
      const { left, top } = element.getBoundingClientRect();
      const point = { x: event.clientX - left, y: event.clientY - top };
      handle(Math.exp(-event.deltaY / 200), point);
    };
    element.addEventListener('wheel', turn, { passive: false });
    return () => element.removeEventListener('wheel', turn);
  }, [view]);
};

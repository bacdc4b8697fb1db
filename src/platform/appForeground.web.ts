import type { OnForegroundChange } from './appForeground.types';

/** A hidden tab is in the background. */
export const onForegroundChange: OnForegroundChange = (report) => {
  let wasInForeground = !document.hidden;
  const handleChange = ({ type }: Event) => {
    // Not every browser hides a page before it leaves it, or shows it when it comes back to it.
    const isInForeground = type !== 'pagehide' && !document.hidden;
    if (isInForeground === wasInForeground) return;
    wasInForeground = isInForeground;
    report(isInForeground);
  };
  document.addEventListener('visibilitychange', handleChange);
  window.addEventListener('pagehide', handleChange);
  window.addEventListener('pageshow', handleChange);
  return () => {
    document.removeEventListener('visibilitychange', handleChange);
    window.removeEventListener('pagehide', handleChange);
    window.removeEventListener('pageshow', handleChange);
  };
};

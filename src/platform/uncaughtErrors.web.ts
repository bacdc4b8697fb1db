import type { HearUncaughtErrors } from './uncaughtErrors.types';

export const hearUncaughtErrors: HearUncaughtErrors = (tell) => {
  // Notices of the browser itself have no error.
  const hear = ({ error }: ErrorEvent) => error instanceof Error && tell(error);
  window.addEventListener('error', hear);
  return () => window.removeEventListener('error', hear);
};

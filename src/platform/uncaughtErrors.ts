import type { HearUncaughtErrors } from './uncaughtErrors.types';

const asError = (thrown: unknown) => (thrown instanceof Error ? thrown : new Error(String(thrown)));

/** Without it, such an error ends a release build. */
export const hearUncaughtErrors: HearUncaughtErrors = (tell) => {
  const usual = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((thrown, isFatal) => {
    tell(asError(thrown));
    if (__DEV__) usual(thrown, isFatal);
  });
  return () => ErrorUtils.setGlobalHandler(usual);
};

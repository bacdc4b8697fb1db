import { lazy, Suspense } from 'react';

/** The name of the root; the main one has the app's. */
export const EXTERNAL_ANALYSIS = 'ExternalAnalysis';

const Root = lazy(async () => ({
  default: (await import('./ExternalAnalysisRoot')).ExternalAnalysisRoot,
}));

/** Every start registers it, and only a second display needs its code. */
export function ExternalAnalysis() {
  return (
    <Suspense>
      <Root />
    </Suspense>
  );
}

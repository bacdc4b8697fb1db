import { type ReactNode, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { takeTurns } from '@/platform/tabTurns';
import type { TabState, TabTurns } from '@/platform/tabTurns.types';
import { AppModal } from '@/ui/components/AppModal';
import { EmptyState } from '@/ui/components/EmptyState';

interface Props {
  /**
   * Reads everything from the device and gives the way to stop. It runs again whenever the user comes
   * back from another tab, which may have changed all of it.
   */
  start: () => Promise<() => void>;
  /** Until the first start has ended. */
  startScreen: ReactNode;
  children: ReactNode;
}

/** The app, in the one browser tab that works. In the others it lies untouched behind a notice. */
export function TabGate({ start, startScreen, children }: Props) {
  const { t } = useTranslation();
  const [state, setState] = useState<TabState>('changing');
  const [hasStarted, setHasStarted] = useState(false);
  const turns = useRef<TabTurns>(null);

  useEffect(() => {
    const report = (next: TabState) => {
      setState(next);
      if (next === 'working') setHasStarted(true);
    };
    turns.current = takeTurns({ start, report });
    return () => turns.current?.end();
  }, [start]);

  const isResting = state === 'resting';
  const isOutdated = hasStarted && state === 'changing';
  return (
    <>
      {hasStarted ? children : startScreen}
      {/* Empty and unseen, it keeps the user from changing what is about to be read afresh. */}
      <AppModal
        visible={isResting || isOutdated}
        placement={isResting ? 'center' : 'full'}
        label={isResting ? t('browser.restingTitle') : undefined}
      >
        {isResting && (
          <EmptyState
            title={t('browser.restingTitle')}
            description={t('browser.restingMessage')}
            actionLabel={t('browser.continueHere')}
            onAction={() => turns.current?.turnHere()}
          />
        )}
      </AppModal>
    </>
  );
}

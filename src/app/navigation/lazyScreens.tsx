import { useNavigation, useNavigationState } from '@react-navigation/native';
import { type ComponentType, useCallback, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { loadAllTexts } from '@/i18n';
import { appFiles } from '@/platform/appFiles';
import { logger } from '@/shared/logger';
import { EmptyState } from '@/ui/components/EmptyState';
import { useContentColumn } from '@/ui/components/RefreshableList';
import { ScreenErrorBoundary } from '@/ui/components/ScreenErrorBoundary';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SkeletonList } from '@/ui/components/Skeletons';

/** A crash stays on the screen, which offers the way back if there is one. */
export function guarded<Props extends object>(Screen: ComponentType<Props>, route: string) {
  function GuardedScreen(props: Props) {
    const onGoBack = useWayBack();
    return (
      <ScreenErrorBoundary screenName={route} onGoBack={onGoBack}>
        <Screen {...props} />
      </ScreenErrorBoundary>
    );
  }
  return GuardedScreen;
}

/** None from the first screen of a tab. */
function useWayBack(): (() => void) | undefined {
  const { goBack } = useNavigation();
  const isTabsOwn = useNavigationState(({ index }) => index === 0);
  return isTabsOwn ? undefined : goBack;
}

/** A route's module exports a component of its name: `AthleteDetailScreen` for `AthleteDetail`. */
type ScreenModule<Route extends string> = { [Name in `${Route}Screen`]: ComponentType<never> };

type LazyScreen = ComponentType & { load: () => Promise<void> };

/** Screens whose code a browser loads when they are first opened, or earlier through `load`. */
export function lazyScreens<Route extends string>(
  imports: {
    [Name in Route]: () => Promise<ScreenModule<Name>>;
  },
) {
  return Object.fromEntries(
    Object.entries<() => Promise<object>>(imports).map(([route, importModule]) => [
      route,
      lazyScreen(route, importModule as () => Promise<Record<string, ComponentType>>),
    ]),
  ) as { [Name in Route]: LazyScreen };
}

/** React's own `lazy` remembers a failed load, and shows a screen late that is there already. */
function lazyScreen(
  route: string,
  importModule: () => Promise<Record<string, ComponentType>>,
): LazyScreen {
  let Screen: ComponentType | undefined;
  const load = async () => {
    const [{ [`${route}Screen`]: Loaded }] = await Promise.all([importModule(), loadAllTexts()]);
    Screen ??= guarded(Loaded!, route);
  };

  function LazyScreen(props: object) {
    const [state, setState] = useState<'loading' | 'loaded' | 'failed'>('loading');
    const open = useCallback(async () => {
      try {
        await load();
        setState('loaded');
      } catch (error) {
        logger.warn(`[Navigation] ${route} could not be loaded:`, error);
        setState('failed');
      }
    }, []);
    useEffect(() => {
      if (!Screen) void open();
    }, [open]);
    const retry = async () => {
      setState('loading');
      await appFiles.reloadIfOutdated();
      await open();
    };
    if (Screen) return <Screen {...props} />;
    return <Placeholder onRetry={state === 'failed' ? retry : undefined} />;
  }
  return Object.assign(LazyScreen, { load });
}

/** Until the screen is there; with `onRetry` when it could not be loaded. */
function Placeholder({ onRetry }: { onRetry?: () => void }) {
  const { t } = useTranslation();
  const column = useContentColumn();
  return (
    <ScreenFrame needsNoRecords onBack={useWayBack()}>
      {onRetry ? (
        <EmptyState
          title={t('browser.screenNotLoaded')}
          description={t('browser.checkConnection')}
          actionLabel={t('errors.tryAgain')}
          onAction={onRetry}
        />
      ) : (
        <View aria-busy style={column}>
          <SkeletonList />
        </View>
      )}
    </ScreenFrame>
  );
}

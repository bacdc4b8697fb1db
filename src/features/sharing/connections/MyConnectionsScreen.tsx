import { type NavigationProp, useFocusEffect, useNavigation } from '@react-navigation/native';
import { type ReactElement, useCallback, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { createFirstAthlete, draftFor } from '@/features/account/setup/createFirstAthlete';
import { apiClient } from '@/server/apiClient';
import { logger } from '@/shared/logger';
import type { TabRoutes } from '@/shared/routes';
import { searchFor } from '@/shared/search';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SearchBar } from '@/ui/components/SearchBar';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { connectionItems } from '../model/connectionSections';
import { ConnectionCard } from './ConnectionCard';

/** So many rows can be searched. */
const MANY = 5;

/** The profiles that coaches keep of the signed-in user. */
export function MyConnectionsScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const connections = useStore((state) => state.athleteConnections);
  const discovered = useStore((state) => state.discoveredAthletes);
  const { failure, isLoading, isRefreshing, load, refresh } = useConnections();
  const [search, setSearch] = useState('');

  const items = connectionItems(discovered, connections);
  const isFound = searchFor(search);
  const found = items.filter(({ name }) => isFound(name));
  return (
    <ScreenFrame needsNoRecords title={t('myConnections.title')} onBack={() => navigation.goBack()}>
      {isLoading && items.length === 0 ? (
        <ActivityIndicator size="large" style={styles.spinner} />
      ) : (
        <RefreshableList
          data={found}
          keyExtractor={({ key, id }) => `${key} ${id}`}
          refreshing={isRefreshing}
          onRefresh={refresh}
          ListHeaderComponent={
            items.length >= MANY ? (
              <SearchBar value={search} onChangeText={setSearch} placeholder={t('common.search')} />
            ) : undefined
          }
          ListEmptyComponent={
            items.length > 0 ? (
              <EmptyState
                title={t('common.noResults')}
                description={t('common.noResultsFor', { query: search.trim() })}
              />
            ) : (
              <NoConnections failure={failure} onRetry={() => void load()} />
            )
          }
          renderItem={({ item, index }) => (
            <ConnectionCard
              item={item}
              countInSection={
                item.key === found[index - 1]?.key
                  ? undefined
                  : found.filter(({ key }) => key === item.key).length
              }
            />
          )}
        />
      )}
    </ScreenFrame>
  );
}

type Failure = 'offline' | 'failed' | null;

function NoConnections({ failure, onRetry }: { failure: Failure; onRetry: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const icon = <AthletesIcon size={64} color={colors.textSecondary} />;
  if (!failure) return <NoCoachYet icon={icon} />;
  const isOffline = failure === 'offline';
  return (
    <EmptyState
      icon={icon}
      title={t(isOffline ? 'myConnections.offline' : 'myConnections.loadFailed')}
      description={t(
        isOffline ? 'myConnections.offlineDescription' : 'myConnections.loadFailedDescription',
      )}
      actionLabel={t('common.retry')}
      onAction={onRetry}
    />
  );
}

/** Nobody has to wait for a coach: a profile of one's own is one press away. */
function NoCoachYet({ icon }: { icon: ReactElement }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const hasProfile = useStore((state) => state.user?.my_athlete_id != null);
  const { run } = useOneAtATime();
  const begin = async () => {
    const isMade = await run(
      '[MyConnectionsScreen] Failed to create a profile:',
      'common.saveFailed',
      () => createFirstAthlete(draftFor(useStore.getState().user, true)),
    );
    if (isMade) navigation.navigate('Home', { screen: 'HomeMain' });
  };
  return (
    <EmptyState
      icon={icon}
      title={t('myConnections.noConnections')}
      description={t('myConnections.noConnectionsDescription')}
      actionLabel={hasProfile ? undefined : t('myConnections.createOwnProfile')}
      onAction={begin}
    />
  );
}

/** Loads both lists when the screen shows, and when the network comes back. */
function useConnections() {
  const isOnline = useStore((state) => state.isOnline);
  const isLoading = useStore((state) => state.connectionLoading);
  const [failure, setFailure] = useState<Failure>(null);
  const [isRefreshing, setIsRefreshing] = useState(false);
  const load = useCallback(async () => {
    const { setAthleteConnections, setDiscoveredAthletes, setConnectionLoading } =
      useStore.getState();
    if (!isOnline) return setFailure('offline');
    setConnectionLoading(true);
    try {
      const [mine, offered] = await Promise.all([
        apiClient.getMyConnections(),
        apiClient.discoverAthletes(),
      ]);
      setAthleteConnections(mine.data);
      setDiscoveredAthletes(offered.data);
      setFailure(null);
    } catch (error) {
      logger.error('[MyConnectionsScreen] Failed to fetch connections:', error);
      setFailure('failed');
    } finally {
      setConnectionLoading(false);
    }
  }, [isOnline]);
  useFocusEffect(useCallback(() => void load(), [load]));
  const refresh = () => {
    setIsRefreshing(true);
    void load().finally(() => setIsRefreshing(false));
  };
  return { failure, isLoading, isRefreshing, load, refresh };
}

const styles = StyleSheet.create({ spinner: { marginTop: spacing.xl } });

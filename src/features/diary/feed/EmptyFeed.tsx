import { useTranslation } from 'react-i18next';
import { ActivityIndicator } from 'react-native';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { useWithheld } from '@/features/athletes/useWithheld';
import { EmptyState } from '@/ui/components/EmptyState';
import { DiaryIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props {
  athleteId: string;
  /** Of what others wrote. */
  state: 'loading' | 'loaded' | 'failed';
  /** There are entries of other types. */
  isFiltered: boolean;
  onRetry: () => void;
  onClearFilter: () => void;
  onWrite: () => void;
}

/** In place of the entries when there are none to show. */
export function EmptyFeed({ athleteId, state, isFiltered, ...on }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { canEdit } = useAthletePermissions(athleteId);
  const isOwn = useIsOwnProfile(athleteId);
  const isWithheld = useWithheld(athleteId);
  const iconOf = (color: string) => <DiaryIcon size={48} color={color} />;
  if (state === 'loading') return <ActivityIndicator size="large" color={colors.textAccent} />;
  if (isFiltered) {
    return (
      <EmptyState
        icon={iconOf(colors.textSecondary)}
        title={t('diary.noEntriesForFilter')}
        actionLabel={t('common.clearFilters')}
        onAction={on.onClearFilter}
      />
    );
  }
  if (state === 'failed') {
    return (
      <EmptyState
        icon={iconOf(colors.error)}
        title={t('common.error')}
        description={t('common.loadFailed')}
        actionLabel={t('common.retry')}
        onAction={on.onRetry}
      />
    );
  }
  return (
    <EmptyState
      icon={iconOf(colors.textSecondary)}
      title={t(isWithheld ? 'athletes.withheld' : 'diary.noEntries')}
      description={
        isWithheld ? undefined : t(isOwn ? 'diary.noEntriesMe' : 'diary.noEntriesShared')
      }
      actionLabel={canEdit ? t('diary.newEntry') : undefined}
      onAction={on.onWrite}
    />
  );
}

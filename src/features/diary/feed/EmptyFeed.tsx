import { useTranslation } from 'react-i18next';
import { ActivityIndicator } from 'react-native';
import { EmptyState } from '@/ui/components/EmptyState';
import { DiaryIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';

interface Props {
  /** Of what others wrote. */
  state: 'loading' | 'loaded' | 'failed';
  /** There are entries of other types. */
  isFiltered: boolean;
  canEdit: boolean;
  /** The user's own diary. */
  isOwn: boolean;
  onRetry: () => void;
  onClearFilter: () => void;
  onWrite: () => void;
}

/** In place of the entries when there are none to show. */
export function EmptyFeed({ state, isFiltered, canEdit, isOwn, ...on }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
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
      title={t('diary.noEntries')}
      description={t(isOwn ? 'diary.noEntriesMe' : 'diary.noEntriesShared')}
      actionLabel={canEdit ? t('diary.newEntry') : undefined}
      onAction={on.onWrite}
    />
  );
}

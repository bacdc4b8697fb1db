import { useNavigation } from '@react-navigation/native';
import type { ReactElement, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import type { Report } from './useReport';

interface Props<Data> {
  title: string;
  /** At the right end of the header. */
  actions?: ReactNode;
  report: Report<Data>;
  /** Stands for the content during the first load. */
  skeleton: ReactNode;
  /** Shown when the report can't be had. */
  icon: ReactElement;
  /** The content; a list that scrolls takes `refreshing` and `onRefresh` from the report. */
  children: (data: Data) => ReactNode;
}

/** The screen of a report that only the server can give. */
export function ReportScreen<Data>(props: Props<Data>) {
  const { title, actions, report, skeleton, icon, children } = props;
  const { t } = useTranslation();
  const { goBack } = useNavigation();
  const { data, isLoading, problem, retry } = report;
  return (
    <ScreenFrame title={title} onBack={goBack} actions={actions} needsNoRecords>
      {isLoading ? (
        <RefreshableScrollView>{skeleton}</RefreshableScrollView>
      ) : problem || !data ? (
        <EmptyState
          icon={icon}
          title={t(problem?.isOffline ? 'sync.offline' : 'common.error')}
          description={problem?.text}
          actionLabel={t('common.retry')}
          onAction={retry}
        />
      ) : (
        children(data)
      )}
    </ScreenFrame>
  );
}

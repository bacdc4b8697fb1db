/*
 * Lists the diary templates in two tabs, the user's own and those shared with them, and leads to
 * the detail screen and the form. The rows come from the store, while `useDiaryTemplates` does the
 * loading and reports whether it failed. The two are kept apart so that templates already in the
 * store stay visible when a refresh fails or the network is gone.
 */
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconCopy from '@tabler/icons-react-native/IconCopy';
import IconUser from '@tabler/icons-react-native/IconUser';
import IconUsers from '@tabler/icons-react-native/IconUsers';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { FLOATING_BUTTON_CLEARANCE, FloatingButton } from '@/ui/components/FloatingButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { SkeletonList } from '@/ui/components/Skeletons';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { askToDeleteTemplate } from './askToDeleteTemplate';
import { StaleNotice } from './StaleNotice';
import { TemplateRow } from './TemplateRow';
import { TemplatesHelp } from './TemplatesHelp';
import { useDiaryTemplates } from './useDiaryTemplates';
import { useTemplatesHelp } from './useTemplatesHelp';

type Tab = 'my' | 'shared';

/** The patterns of diary days that a coach works with. */
export function DiaryTemplatesScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const [tab, setTab] = useState<Tab>('my');
  // The selector depends on the tab, so switching it picks the other list without a new request.
  // `useShallow` compares the lists item by item: a new array with the same templates in it causes
  // no render.
  const templates = useStore(
    useShallow((state) => (tab === 'my' ? state.getMyTemplates() : state.getSharedTemplates())),
  );
  // Counts the templates of both tabs, not only the one in view. With one own template, none
  // shared and a failed refresh, the shared tab therefore shows the notice above its error.
  const hasTemplates = useStore((state) => state.diaryTemplates.length > 0);
  // What is left in `refresh` is spread into the list as its props, so anything added to the
  // hook's result ends up there unless it is taken out by name here.
  const { isLoading, problem, isOnline, load, ...refresh } = useDiaryTemplates();
  const help = useTemplatesHelp();
  // Stands after all hooks, and replaces the tabs too, so nothing can be chosen before the first
  // load is over.
  if (isLoading) {
    return (
      <ScreenFrame title={t('diary.templates.title')} onBack={navigation.goBack} scrolls>
        <SkeletonList />
      </ScreenFrame>
    );
  }
  // Goes with everything that only makes sense for one's own templates: deleting a row, the button
  // for a new one, and the space under the list that keeps this button from covering the last row.
  const isMine = tab === 'my';
  // An empty list has two meanings, and `problem` tells them apart: with a problem the list may be
  // empty only because loading failed, so a retry is offered; without one there really is nothing
  // in this tab, and each tab has its own text for that.
  return (
    <ScreenFrame title={t('diary.templates.title')} onBack={navigation.goBack}>
      <SegmentTabs
        tabs={[
          { key: 'my', label: t('diary.templates.myTemplates'), Icon: IconUser },
          { key: 'shared', label: t('diary.templates.sharedWithMe'), Icon: IconUsers },
        ]}
        selectedKey={tab}
        onSelect={setTab}
      />
      <RefreshableList
        {...refresh}
        data={templates}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <TemplateRow
            template={item}
            onPress={() => navigation.navigate('DiaryTemplateDetail', { templateId: item.id })}
            onDelete={isMine ? () => void askToDeleteTemplate(item) : undefined}
          />
        )}
        ListHeaderComponent={
          <>
            {problem && hasTemplates && <StaleNotice isOnline={isOnline} />}
            {help.isShown && <TemplatesHelp onDismiss={help.dismiss} />}
          </>
        }
        ListEmptyComponent={
          problem ? (
            <EmptyState
              icon={<IconCopy size={48} color={colors.error} />}
              title={t(isOnline ? 'common.error' : 'common.offline')}
              description={t(`diary.templates.${problem}`)}
              actionLabel={t('common.retry')}
              onAction={load}
            />
          ) : (
            <EmptyState
              title={t(
                isMine ? 'diary.templates.emptyMyTitle' : 'diary.templates.emptySharedTitle',
              )}
              description={t(
                isMine
                  ? 'diary.templates.emptyMyDescription'
                  : 'diary.templates.emptySharedDescription',
              )}
            />
          )
        }
        contentContainerStyle={isMine && { paddingBottom: FLOATING_BUTTON_CLEARANCE }}
      />
      {isMine && (
        <FloatingButton
          Icon={PlusIcon}
          label={t('diary.templates.create')}
          onPress={() => navigation.navigate('DiaryTemplateForm', {})}
        />
      )}
    </ScreenFrame>
  );
}

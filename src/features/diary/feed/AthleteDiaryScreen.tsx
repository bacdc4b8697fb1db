import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconHeartbeat from '@tabler/icons-react-native/IconHeartbeat';
import { Activity, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { DailyHealthView } from '@/features/health/daily/DailyHealthView';
import { usePendingHealthItems } from '@/features/health/pending/usePendingHealthItems';
import type { ScreenRoutes } from '@/shared/routes';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { CalendarIcon, ChartIcon, ListIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import type { EntryType } from '../model/diaryEntry';
import { DiaryStatsView } from '../stats/DiaryStatsView';
import { DiaryOverview } from '../widgets/DiaryOverview';
import { DiaryFeed } from './DiaryFeed';

/** All that was written in one athlete's diary, and what it adds up to. */
export function AthleteDiaryScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'AthleteDiary'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOnline = useStore((state) => state.isOnline);
  const [view, setView] = useState<ViewKey>('feed');
  // Their place and what is typed in them stay. The others are computed for whoever asks.
  const [opened, setOpened] = useState<readonly ViewKey[]>(['feed']);
  if (!opened.includes(view)) setOpened([...opened, view]);
  const pendingCount = usePendingHealthItems(athleteId).length;
  const [entryType, setEntryType] = useState<EntryType | null>(null);
  const { isTablet, isLandscape } = useResponsive();
  const filter = { athleteId, entryType, onEntryTypeChange: setEntryType };
  const viewSwitch = (
    <SegmentTabs
      isInset
      tabs={views.map(({ key, Icon }) => ({
        key,
        label: t(`diary.views.${key}`),
        // A phone has room for the words alone.
        Icon: isTablet ? Icon : undefined,
        count: key === 'health' ? pendingCount : undefined,
      }))}
      selectedKey={view}
      onSelect={setView}
    />
  );
  // A phone held sideways has no height to spare, but room beside the title.
  const isLow = isLandscape && !isTablet;
  if (!athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={t('diary.title')}
      subtitle={athleteName(athlete)}
      onBack={navigation.goBack}
      actions={isLow && <View style={styles.headerViews}>{viewSwitch}</View>}
    >
      {!isOnline && (
        <ContentColumn style={styles.offline}>
          <Text style={styles.offlineText}>{t('diary.offlineBanner')}</Text>
        </ContentColumn>
      )}
      {!isLow && <ContentColumn>{viewSwitch}</ContentColumn>}
      <Activity mode={view === 'feed' ? 'visible' : 'hidden'}>
        <DiaryFeed key={athleteId} {...filter} />
      </Activity>
      {opened.includes('calendar') && (
        <Activity mode={view === 'calendar' ? 'visible' : 'hidden'}>
          <DiaryOverview key={athleteId} athleteId={athleteId} />
        </Activity>
      )}
      {opened.includes('stats') && (
        <Activity mode={view === 'stats' ? 'visible' : 'hidden'}>
          <DiaryStatsView key={athleteId} {...filter} />
        </Activity>
      )}
      {opened.includes('health') && (
        <Activity mode={view === 'health' ? 'visible' : 'hidden'}>
          <DailyHealthView key={athleteId} showToolbar athleteId={athleteId} />
        </Activity>
      )}
    </ScreenFrame>
  );
}

const views = [
  { key: 'feed', Icon: ListIcon },
  { key: 'calendar', Icon: CalendarIcon },
  { key: 'stats', Icon: ChartIcon },
  { key: 'health', Icon: IconHeartbeat },
] as const;
type ViewKey = (typeof views)[number]['key'];

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    headerViews: { flexBasis: '52%' },
    offline: { marginBottom: spacing.sm },
    offlineText: {
      overflow: 'hidden',
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      fontSize: 13,
      color: colors.text,
      backgroundColor: `${colors.warning}20`,
    },
  }),
);

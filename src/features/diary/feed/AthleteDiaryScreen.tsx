import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { Activity, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { ScreenRoutes } from '@/app/shared/routes';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { ChartIcon, ListIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import type { EntryType } from '../model/diaryEntry';
import { DiaryStatsView } from '../stats/DiaryStatsView';
import { DiaryFeed } from './DiaryFeed';

/** All that was written in one athlete's diary, and what it adds up to. */
export function AthleteDiaryScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'AthleteDiary'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOnline = useStore((state) => state.isOnline);
  const [view, setView] = useState<(typeof views)[number]>('feed');
  // Their place and what is typed in them stay. The figures are computed for whoever asks.
  const [areStatsOpened, setAreStatsOpened] = useState(false);
  if (view === 'stats' && !areStatsOpened) setAreStatsOpened(true);
  const [entryType, setEntryType] = useState<EntryType | null>(null);
  const { isTablet, isLandscape } = useResponsive();
  const filter = { athleteId, entryType, onEntryTypeChange: setEntryType };
  const viewSwitch = (
    <ChoiceRow
      options={views.map((key) => ({ key, label: t(`diary.views.${key}`) }))}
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
      {!isLow && (
        <View style={styles.views}>
          <SegmentTabs
            tabs={[
              { key: 'feed' as const, label: t('diary.views.feed'), Icon: ListIcon },
              { key: 'stats' as const, label: t('diary.views.stats'), Icon: ChartIcon },
            ]}
            selectedKey={view}
            onSelect={setView}
          />
        </View>
      )}
      <Activity mode={view === 'feed' ? 'visible' : 'hidden'}>
        <DiaryFeed key={athleteId} {...filter} />
      </Activity>
      {areStatsOpened && (
        <Activity mode={view === 'stats' ? 'visible' : 'hidden'}>
          <DiaryStatsView key={athleteId} {...filter} />
        </Activity>
      )}
    </ScreenFrame>
  );
}

const views = ['feed', 'stats'] as const;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    views: { marginBottom: spacing.sm },
    headerViews: { flexBasis: '45%' },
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

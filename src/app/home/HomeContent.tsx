import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconCalendarMonth from '@tabler/icons-react-native/IconCalendarMonth';
import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { WaitingEntries } from '@/features/diary/wizard/WaitingEntries';
import { SquadAttentionCard } from '@/features/teams/board/SquadAttentionCard';
import type { ScreenRoutes } from '@/shared/routes';
import { FLOATING_BUTTON_CLEARANCE, FLOATING_BUTTON_REACH } from '@/ui/components/FloatingButton';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useToday } from '@/ui/hooks/useToday';
import { AthletesIcon, CalendarIcon } from '@/ui/icons/areaIcons';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useResponsive } from '@/ui/responsive';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { CountCard } from './CountCard';
import { DiscoveryBanner } from './DiscoveryBanner';
import { MyProfileCard } from './MyProfileCard';
import { UpcomingRow } from './UpcomingRow';
import {
  type HomeRecords,
  itemsWithRoom,
  recentItems,
  type UpcomingItem,
  upcomingItems,
} from './upcomingItems';
import { useHomeRefresh } from './useHomeRefresh';
import { useOtherTabs } from './useOtherTabs';

export function HomeContent() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet, isLandscape } = useResponsive();
  const { isRefreshing, message, handleRefresh } = useHomeRefresh();
  const { openList, openAthlete, openEvent, openPlan, openSquadReadiness, diaryWays } =
    useOtherTabs();
  const athleteCount = useStore(
    (state) => state.athletes.filter((athlete) => !athlete.is_guest).length,
  );
  const eventCount = useStore((state) => state.events.length);
  const { upcoming, recent } = useItems();
  const open = ({ type, data }: UpcomingItem) => {
    if (type === 'event') openEvent(data.id);
    else if (type === 'planned') openPlan(data.planId);
    else openAthlete(data.id);
  };

  return (
    <RefreshableScrollView refreshing={isRefreshing} onRefresh={handleRefresh}>
      <View style={styles.content}>
        {message && (
          <Text {...spokenStatus} style={styles.message}>
            {t(message)}
          </Text>
        )}
        <DiscoveryBanner />
        <WaitingEntries {...diaryWays} />
        <MyProfileCard />
        <SquadAttentionCard onPress={openSquadReadiness} />
        <View style={[styles.counts, !isTablet && athleteCount > 0 && styles.besideButton]}>
          <CountCard
            Icon={AthletesIcon}
            count={athleteCount}
            noun={t('home.athletes', { count: athleteCount })}
            label={t('navigation.athletes')}
            onPress={() => openList('Athletes')}
          />
          <CountCard
            Icon={CalendarIcon}
            count={eventCount}
            noun={t('home.events', { count: eventCount })}
            label={t('navigation.calendar')}
            onPress={() => openList('Calendar')}
          />
          <CountCard
            Icon={ShootingIcon}
            noun={t('home.trainingTools')}
            onPress={() => navigation.navigate('Training')}
          />
        </View>
        <View style={[styles.sections, isTablet && isLandscape && styles.sideBySide]}>
          <Section title={t('home.upcoming')} isBeside={isTablet && isLandscape}>
            {upcoming.map((item) => (
              <UpcomingRow key={item.id} item={item} onPress={() => open(item)} />
            ))}
            {upcoming.length === 0 && (
              <View style={styles.empty}>
                <IconCalendarMonth size={28} color={colors.textSecondary} />
                <Text style={styles.emptyText}>{t('home.noUpcoming')}</Text>
              </View>
            )}
          </Section>
          {recent.length > 0 && (
            <Section title={t('home.recentEvents')} isBeside={isTablet && isLandscape}>
              {recent.map((item) => (
                <UpcomingRow key={item.id} item={item} past onPress={() => open(item)} />
              ))}
            </Section>
          )}
        </View>
      </View>
    </RefreshableScrollView>
  );
}

/** As many as the device has room for. */
function useItems() {
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const today = useToday();
  const records = useStore(
    useShallow(
      (state): HomeRecords => ({
        events: state.events,
        athletes: state.athletes,
        trainingPlans: state.trainingPlans,
        planCompletions: state.planCompletions,
        athleteAvailabilities: state.athleteAvailabilities,
      }),
    ),
  );
  return useMemo(
    () => ({
      upcoming: itemsWithRoom(upcomingItems(records, today, { t, colors }), isTablet ? 8 : 5),
      recent: recentItems(records.events, today, { t, colors }).slice(0, isTablet ? 4 : 3),
    }),
    [records, today, t, colors, isTablet],
  );
}

interface SectionProps {
  title: string;
  isBeside: boolean;
  children: ReactNode;
}

function Section({ title, isBeside, children }: SectionProps) {
  const styles = useStyles();
  return (
    <View style={[styles.section, isBeside && styles.half]}>
      <Text role="heading" aria-level={2} style={styles.sectionTitle}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    content: { gap: spacing.md, paddingBottom: FLOATING_BUTTON_CLEARANCE },
    message: {
      ...typography.caption,
      paddingHorizontal: spacing.md,
      paddingVertical: 12,
      borderRadius: borderRadius.md,
      overflow: 'hidden',
      textAlign: 'center',
      color: colors.text,
      backgroundColor: colors.surface,
    },
    counts: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    besideButton: { paddingRight: FLOATING_BUTTON_REACH - spacing.md },
    sections: { gap: spacing.lg },
    sideBySide: { flexDirection: 'row', alignItems: 'flex-start' },
    section: { gap: spacing.sm },
    half: { flex: 1 },
    sectionTitle: { ...typography.h3, marginTop: spacing.sm, color: colors.text },
    empty: {
      alignItems: 'center',
      gap: spacing.sm,
      padding: spacing.lg,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    emptyText: { ...typography.caption, color: colors.textSecondary },
  }),
);

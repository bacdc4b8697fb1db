import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { useToday } from '@/ui/hooks/useToday';
import { orTell } from '@/ui/orTell';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import { type OpenedSession, PlannedSessionModals } from '../logging/PlannedSessionModals';
import type { PlanSlot } from '../model/planSlot';
import { movePlannedSession } from '../movePlannedSession';
import { DayAgenda } from './DayAgenda';
import type { SessionOfDay } from './PlannedSessionRows';
import { RescheduleSheet } from './RescheduleSheet';
import { UnifiedCalendarView } from './UnifiedCalendarView';
import { WeekAgenda } from './WeekAgenda';

/** An athlete's plan day by day, in a week or beside the diary in a month. */
export function AthletePlanCalendarScreen() {
  const { t } = useTranslation();
  const { navigate, goBack } = useNavigation<NavigationProp<AthletesRoutes>>();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'AthletePlanCalendar'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const { isTablet, isLandscape } = useResponsive();
  const isWide = isTablet && isLandscape;
  const today = useToday();
  const [view, setView] = useState<'week' | 'month'>('week');
  // Until the user picks one the day is today, also after midnight.
  const [chosenDay, setChosenDay] = useState<string | null>(null);
  const day = chosenDay ?? today;
  const [moving, setMoving] = useState<SessionOfDay | null>(null);
  const [opened, setOpened] = useState<OpenedSession | null>(null);
  const agenda = {
    athleteId,
    day,
    onOpen: ({ plan, session }: SessionOfDay) => setOpened({ plan, session, isLogging: false }),
    onMove: setMoving,
  };
  if (!athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={t('calendar.planCalendar')}
      subtitle={athleteName(athlete)}
      onBack={goBack}
    >
      <SegmentTabs
        tabs={[
          { key: 'week', label: t('calendar.view.week') },
          { key: 'month', label: t('calendar.view.month') },
        ]}
        selectedKey={view}
        onSelect={setView}
      />
      <RefreshableScrollView key={view}>
        {view === 'week' ? (
          <WeekAgenda {...agenda} />
        ) : (
          <View style={isWide ? styles.beside : styles.column}>
            <UnifiedCalendarView
              athleteId={athleteId}
              selectedDate={day}
              onSelectDate={setChosenDay}
            />
            <View style={isWide && styles.fill}>
              <DayAgenda {...agenda} />
            </View>
          </View>
        )}
      </RefreshableScrollView>
      <PlannedSessionModals
        opened={opened}
        onChange={setOpened}
        onCreateDiaryEntry={(id, date) => navigate('DiaryEntryForm', { athleteId: id, date })}
      />
      {moving && (
        <RescheduleSheet
          currentDate={moving.day}
          plan={moving.plan}
          onReschedule={(slot) => void move(moving, slot)}
          onClose={() => setMoving(null)}
        />
      )}
    </ScreenFrame>
  );
}

const move = ({ plan, session }: SessionOfDay, slot: PlanSlot) =>
  orTell('[AthletePlanCalendar] Failed to move a planned session', 'common.saveFailed', () =>
    movePlannedSession(plan.id, session.id, slot),
  );

const styles = StyleSheet.create({
  column: { gap: spacing.lg },
  beside: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.lg },
  fill: { flex: 1 },
});

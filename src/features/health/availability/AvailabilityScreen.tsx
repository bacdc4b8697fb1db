import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { useWithheld } from '@/features/athletes/useWithheld';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import {
  type AthleteAvailability,
  availabilityHistoryFor,
  canEndEarlier,
  isLastDayAway,
  shownAvailabilityIn,
} from '../model/availability';
import { AvailabilityForm } from './AvailabilityForm';
import { askToDeleteAvailability, endAbsence } from './commands';
import { stateText } from './stateText';
import { useBlockDates } from './useBlockDates';

/** Whether an athlete can train: now, before, and from when on not. */
export function AvailabilityScreen() {
  const { t } = useTranslation();
  const { goBack } = useNavigation();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'Availability'>>().params;
  const { canEdit } = useAthletePermissions(athleteId);
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOwn = useIsOwnProfile(athleteId);
  const isWithheld = useWithheld(athleteId);
  const today = useToday();
  const blocks = useStore((state) => state.athleteAvailabilities);
  const history = useMemo(() => availabilityHistoryFor(blocks, athleteId), [blocks, athleteId]);
  const page = useRef<ScrollViewInstance>(null);
  const historyTop = useRef(0);
  // On a phone the form hides the record that it has just made.
  const showHistory = () => page.current?.scrollTo({ y: historyTop.current });
  if (!athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      needsNoRecords
      title={t('availability.title')}
      subtitle={athleteName(athlete)}
      onBack={goBack}
    >
      <RefreshableScrollView ref={page}>
        <View style={styles.column}>
          <Current
            block={shownAvailabilityIn(history, athleteId, today)}
            hasHistory={history.length > 0}
            isLastDay={isLastDayAway(history, athleteId, today)}
            {...{ canEdit, isOwn, isWithheld, today }}
          />
          {canEdit && <AvailabilityForm {...{ athleteId, today }} onSaved={showHistory} />}
          <View
            onLayout={({ nativeEvent }) => {
              historyTop.current = nativeEvent.layout.y;
            }}
          >
            <History blocks={history} {...{ canEdit, isWithheld, today }} />
          </View>
        </View>
      </RefreshableScrollView>
    </ScreenFrame>
  );
}

interface CurrentProps {
  block: AthleteAvailability | null;
  hasHistory: boolean;
  isLastDay: boolean;
  canEdit: boolean;
  isOwn: boolean;
  isWithheld: boolean;
  today: string;
}

function Current(props: CurrentProps) {
  const { block, hasHistory, isLastDay, canEdit, isOwn, isWithheld, today } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const datesOf = useBlockDates();
  if (!block) {
    return (
      <Card>
        <Text style={styles.state}>
          {t(isWithheld ? 'teams.notShared' : 'availability.available')}
        </Text>
        {!isWithheld && (isOwn || !hasHistory) && (
          <Text style={styles.detail}>
            {t(isOwn ? 'availability.availableHint' : 'availability.noHistory')}
          </Text>
        )}
      </Card>
    );
  }
  return (
    <Card>
      <Text style={styles.state}>{stateText(t, block.state)}</Text>
      <Text style={styles.detail}>{datesOf(block)}</Text>
      {block.note ? <Text style={styles.note}>{block.note}</Text> : null}
      {isLastDay && <Text style={styles.note}>{t('availability.availableTomorrow')}</Text>}
      {canEdit && canEndEarlier(block, today) && (
        <View testID="availability-im-back" style={styles.back}>
          <ActionButton
            label={t(isOwn ? 'availability.imBack' : 'availability.availableAgain')}
            onPress={() => endAbsence(block, today)}
          />
        </View>
      )}
    </Card>
  );
}

interface HistoryProps {
  blocks: AthleteAvailability[];
  canEdit: boolean;
  isWithheld: boolean;
  today: string;
}

function History({ blocks, canEdit, isWithheld, today }: HistoryProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const datesOf = useBlockDates();
  const userId = useStore((state) => state.user?.id);
  // Some servers number their users.
  const isOwn = ({ created_by }: AthleteAvailability) =>
    created_by && String(created_by) === String(userId);
  return (
    <Card>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('availability.history')}
      </Text>
      {blocks.length === 0 && (
        <Text style={styles.detail}>
          {t(isWithheld ? 'athletes.withheld' : 'availability.noHistory')}
        </Text>
      )}
      {blocks.map((block) => (
        <View key={block.id} testID={`availability-block-${block.id}`} style={styles.row}>
          <View style={styles.texts}>
            <Text style={styles.rowState}>{stateText(t, block.state)}</Text>
            <Text style={styles.detail}>{datesOf(block)}</Text>
            {block.note ? <Text style={styles.note}>{block.note}</Text> : null}
            {block.is_dirty && <Text style={styles.unsent}>{t('availability.notSyncedYet')}</Text>}
          </View>
          {canEdit && (isOwn(block) || block.starts_on > today) && (
            <View testID={`availability-delete-${block.id}`}>
              <ActionButton
                look="quiet"
                label={t('common.delete')}
                onPress={() => askToDeleteAvailability(block, Boolean(isOwn(block)))}
              />
            </View>
          )}
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({ column: { gap: spacing.md } });

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    state: { ...typography.h2, color: colors.text },
    title: { ...typography.h3, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    note: { ...typography.body, color: colors.text },
    back: { marginTop: spacing.sm },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderTopColor: colors.border,
    },
    texts: { flex: 1, gap: 2 },
    rowState: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    unsent: { ...typography.small, fontStyle: 'italic', color: colors.textSecondary },
  }),
);

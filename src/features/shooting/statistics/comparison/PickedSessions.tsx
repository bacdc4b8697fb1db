import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { type Dispatch, type SetStateAction, useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { Pressable } from '@/ui/components/Pressable';
import { StatsCard } from '@/ui/components/StatsCard';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ShotHeatmap } from '../../components/ShotHeatmap';
import type { Shot } from '../../model/shot';
import type { Shooting } from '../../model/stats/athleteStats';
import { newestFirst } from '../../model/stats/calculateAthleteStats';
import { targetsOf } from '../../model/stats/computePeriodStats';
import type { ShotPosition } from '../../model/stats/tallyShootings';
import { SessionPicker } from './SessionPicker';
import { SessionPreview } from './SessionPreview';

interface Props {
  athleteId: string;
  /** All of the athlete's, oldest first. */
  sessions: readonly Shooting[];
  pickedIds: readonly string[];
  /** Narrows the heatmap to this shot of every target. */
  position: ShotPosition | null;
  onChange: Dispatch<SetStateAction<readonly string[]>>;
}

const noShots: readonly Shot[] = [];

/** The sessions that the user picked, side by side, and where all their shots fell. */
export function PickedSessions({ athleteId, sessions, pickedIds, position, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const [isPicking, setIsPicking] = useState(false);
  const { picked, others } = useMemo(() => {
    const places = new Map(pickedIds.map((id, place) => [id, place]));
    const placeOf = ({ session }: Shooting) => places.get(session.id) ?? -1;
    return {
      picked: sessions
        .filter((each) => placeOf(each) >= 0)
        .sort((one, other) => newestFirst(one, other) || placeOf(one) - placeOf(other)),
      others: sessions.filter((each) => placeOf(each) < 0).sort(newestFirst),
    };
  }, [sessions, pickedIds]);
  const heat = useMemo(
    () =>
      picked.flatMap(({ shots }) =>
        position === null
          ? shots
          : targetsOf(shots).flatMap((target) => target[position - 1] ?? []),
      ),
    [picked, position],
  );
  // Of hundreds of sessions it takes a while; the figures are there first.
  const shownHeat = useDeferredValue(heat, noShots);
  if (picked.length === 0) return null;
  return (
    <StatsCard title={`${t('shooting.selectedShootings')} (${picked.length})`}>
      <FlatList
        horizontal
        data={picked}
        keyExtractor={({ session }) => session.id}
        renderItem={({ item }) => (
          <SessionPreview
            item={item}
            onPress={() =>
              navigation.navigate('ShootingSession', { athleteId, sessionId: item.session.id })
            }
            onRemove={() => onChange((ids) => ids.filter((id) => id !== item.session.id))}
          />
        )}
        initialNumToRender={8}
        windowSize={5}
        contentContainerStyle={styles.previews}
        ListFooterComponent={
          others.length > 0 ? (
            <Pressable
              role="button"
              aria-label={t('shooting.addMoreShootings')}
              onPress={() => setIsPicking(true)}
              style={styles.add}
            >
              <PlusIcon size={28} color={colors.textAccent} />
            </Pressable>
          ) : undefined
        }
      />
      <Text style={styles.hint}>{t('shooting.longPressToRemove')}</Text>
      {shownHeat.length > 0 && (
        <View style={styles.heatmap}>
          <Text role="heading" aria-level={2} style={styles.title}>
            {t('stats.heatmap')}
            {position && ` (${t(`stats.shot${position}`)})`}
          </Text>
          <ShotHeatmap shots={shownHeat} size={isTablet ? 280 : 200} />
        </View>
      )}
      <SessionPicker
        visible={isPicking}
        sessions={others}
        onClose={() => setIsPicking(false)}
        onPick={(id) => {
          setIsPicking(false);
          onChange((ids) => [...ids, id]);
        }}
      />
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    previews: { gap: spacing.sm },
    add: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 88,
      height: 88,
      borderWidth: 2,
      borderStyle: 'dashed',
      borderColor: colors.textAccent,
      borderRadius: borderRadius.md,
    },
    hint: { ...typography.small, fontStyle: 'italic', color: colors.textSecondary },
    heatmap: { alignItems: 'center', gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);

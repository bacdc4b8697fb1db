import IconDotsVertical from '@tabler/icons-react-native/IconDotsVertical';
import IconUser from '@tabler/icons-react-native/IconUser';
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { isGuest } from '@/features/athletes/model/guests';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { SwipeableRow } from '@/ui/swipe/SwipeableRow';
import {
  createEditBibAction,
  createFinishTimeAction,
  createRemoveAction,
  createStartTimeAction,
  createToggleFinishedAction,
  type SwipeAction,
} from '@/ui/swipe/swipeActions';
import { delayRest, useRested } from '@/ui/swipe/useRested';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { EventAthlete } from '../model/eventAthlete';
import { describeEntry, EntryFacts } from './EntryFacts';
import type { RosterActions } from './rosterActions';

interface Props {
  athleteId: string;
  /** Neither the athlete nor the entry has to be on this device. */
  athlete?: Athlete;
  entry?: EventAthlete;
  sessionCount: number;
  /** The names of those who have the same bib. */
  bibSharers: string;
  /** The same object for all rows, so that few are drawn anew. */
  actions: RosterActions;
}

/** One of those who take part in an event. */
export const SwipeableEventAthleteRow = memo(function SwipeableEventAthleteRow(props: Props) {
  const { athleteId, athlete, entry, sessionCount, bibSharers, actions } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isRested, presses } = useRested();
  const name = (athlete && athleteName(athlete)) || t('common.unknown');
  const sharedBib = bibSharers && t('events.sharedBib', { names: bibSharers });
  const offer = entry && actions.offer;
  const content = (
    <View style={[styles.card, !offer && styles.readOnly, entry?.is_finished && styles.finished]}>
      <Pressable
        {...presses}
        role="button"
        aria-label={[name, ...(entry ? describeEntry(t, entry, sessionCount) : []), sharedBib]
          .filter(Boolean)
          .join(', ')}
        delayLongPress={500}
        onPress={() => {
          haptics.light();
          actions.open(athleteId);
        }}
        onLongPress={
          offer &&
          (() => {
            haptics.medium();
            offer(entry, name);
          })
        }
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        {!athlete || isGuest(athlete) ? (
          <View style={styles.guest}>
            <Text allowFontScaling={false} style={styles.guestLetter}>
              {athlete ? 'G' : '?'}
            </Text>
          </View>
        ) : (
          <AthleteAvatar athlete={athlete} size={44} />
        )}
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <EntryFacts entry={entry} sessionCount={sessionCount} />
          {sharedBib !== '' && <Text style={styles.doubt}>{sharedBib}</Text>}
        </View>
      </Pressable>
      {athlete && (
        <Pressable
          role="button"
          aria-label={t('common.labelled', { label: t('common.athlete'), value: name })}
          onPress={() => actions.openAthlete(athleteId)}
          style={styles.button}
        >
          <View style={styles.circle}>
            <IconUser size={20} color={colors.text} />
          </View>
        </Pressable>
      )}
      {offer && (
        <Pressable
          role="button"
          aria-label={t('common.labelled', { label: t('athletes.moreActions'), value: name })}
          onPress={() => offer(entry, name)}
          style={styles.button}
        >
          <IconDotsVertical size={20} color={colors.textSecondary} />
        </Pressable>
      )}
    </View>
  );
  if (!isRested || !offer) {
    return (
      <View onStartShouldSetResponderCapture={noteTouch} style={styles.row}>
        {content}
      </View>
    );
  }
  return (
    <EntrySwipe entry={entry} name={name} actions={actions}>
      {content}
    </EntrySwipe>
  );
});

/** The button itself learns of its press a little later. */
function noteTouch(): boolean {
  delayRest();
  return false;
}

interface SwipeProps {
  entry: EventAthlete;
  name: string;
  actions: RosterActions;
  children: ReactNode;
}

function EntrySwipe({ entry, name, actions, children }: SwipeProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const named = (action: SwipeAction) => ({
    ...action,
    accessibilityLabel: `${action.label} ${name}`,
  });
  const finishes = { finished: t('events.finished'), unfinished: t('events.unfinished') };
  const edit = (dialog: Parameters<RosterActions['edit']>[0]) => () => actions.edit(dialog, entry);
  return (
    <SwipeableRow
      areOffered
      leftActions={[
        createFinishTimeAction(colors, t('events.finishTime'), edit('finishTime')),
        createToggleFinishedAction(colors, Boolean(entry.is_finished), finishes, () =>
          actions.toggleFinished(entry),
        ),
      ].map(named)}
      rightActions={[
        createStartTimeAction(colors, t('events.startTime'), edit('startTime')),
        createEditBibAction(colors, t('events.setBib'), edit('bib')),
        createRemoveAction(colors, t('common.remove'), () => actions.remove(entry, name)),
      ].map(named)}
      style={styles.row}
    >
      {children}
    </SwipeableRow>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { marginBottom: spacing.sm },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 72,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    // The last button keeps its distance from the edge.
    readOnly: { paddingRight: spacing.sm },
    finished: { opacity: 0.6 },
    main: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 72,
      padding: 12,
      borderRadius: borderRadius.lg,
    },
    pressed: { opacity: 0.7 },
    guest: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.warning,
    },
    guestLetter: { fontSize: 16, fontWeight: typography.weights.bold, color: colors.textDark },
    texts: { flex: 1, gap: 4 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    doubt: { ...typography.small, color: colors.textWarning },
    button: { alignItems: 'center', justifyContent: 'center', alignSelf: 'stretch', width: 44 },
    circle: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 36,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
  }),
);

import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import {
  type LayoutRectangle,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  Text,
} from 'react-native';
import { useStore as useZustandStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { showDialog } from '@/shared/dialogs';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { numberInName } from '../model/tabLabel';
import { entryOf } from '../recorder/recordingRights';
import type { PaneBook } from './PaneBook';
import { paneAthletes } from './paneAthletes';

interface Props {
  book: PaneBook;
  other: PaneBook;
  isVertical: boolean;
}

/** The event's athletes; never the same one in both panes. */
export function PaneTabs({ book, other, isVertical }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const eventId = useZustandStore(book.state, (state) => state.eventId!);
  const chosenId = useZustandStore(book.state, (state) => state.athleteId);
  const otherId = useZustandStore(other.state, (state) => state.athleteId);
  const athletes = useStore(useShallow((records) => paneAthletes(records, eventId, chosenId)));
  const list = useRef<ScrollViewInstance>(null);
  /** Nothing else on the pane says whom it records. */
  const bringIntoSight = ({ x, y }: LayoutRectangle) => {
    const before = (place: number) => Math.max(0, place - spacing.xl);
    list.current?.scrollTo({ x: before(x), y: before(y), animated: false });
  };
  const choose = (id: string) => {
    if (id === otherId) {
      showDialog({ title: t('splitScreen.title'), message: t('splitScreen.sameAthleteWarning') });
      return;
    }
    if (id !== chosenId) book.open(id);
  };
  return (
    <ScrollView
      ref={list}
      horizontal={!isVertical}
      showsHorizontalScrollIndicator={false}
      style={styles.tabs}
      contentContainerStyle={styles.content}
    >
      {athletes.map((athlete) => (
        <Pressable
          key={athlete.id}
          role="tab"
          aria-selected={athlete.id === chosenId}
          aria-label={athleteName(athlete)}
          onPress={() => choose(athlete.id)}
          onLayout={({ nativeEvent }) => {
            if (athlete.id === chosenId) bringIntoSight(nativeEvent.layout);
          }}
          style={[
            styles.tab,
            athlete.id === chosenId && styles.chosen,
            athlete.id === otherId && styles.taken,
          ]}
        >
          <TabLabel
            athlete={athlete}
            eventId={eventId}
            isVertical={isVertical}
            isChosen={athlete.id === chosenId}
          />
        </Pressable>
      ))}
    </ScrollView>
  );
}

interface LabelProps {
  athlete: Athlete;
  eventId: string;
  isVertical: boolean;
  isChosen: boolean;
}

function TabLabel({ athlete, eventId, isVertical, isChosen }: LabelProps) {
  const styles = useStyles();
  const bib = useStore((records) => entryOf(records, athlete.id, eventId)?.bib_number);
  const number = bib ? `#${bib}` : '';
  const initials = [athlete.firstname, athlete.lastname]
    .map((name) => (name ?? '').slice(0, 2).toUpperCase())
    .concat(numberInName(athlete.firstname))
    .join('');
  return (
    <Text style={[styles.label, isChosen && styles.chosenLabel]}>
      {isVertical
        ? [number, initials].filter(Boolean).join('\n')
        : `${number} ${athlete.firstname ?? ''}`.trim()}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tabs: { flex: 1 },
    content: { gap: 4 },
    tab: {
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 44,
      minHeight: 44,
      paddingHorizontal: 10,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    chosen: { backgroundColor: colors.primary },
    taken: { opacity: 0.4 },
    label: {
      textAlign: 'center',
      fontSize: 12,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    chosenLabel: { color: colors.textDark },
  }),
);

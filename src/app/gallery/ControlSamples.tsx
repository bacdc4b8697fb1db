import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { searchFor } from '@/shared/search';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { FilterChips } from '@/ui/components/FilterChips';
import { Pressable } from '@/ui/components/Pressable';
import { SearchBar } from '@/ui/components/SearchBar';
import { SwipeableRow } from '@/ui/swipe/SwipeableRow';
import {
  createCustomAction,
  createDeleteAction,
  createEditAction,
  createEditBibAction,
  createFinishTimeAction,
  createRemoveAction,
  createStartTimeAction,
  createToggleFinishedAction,
} from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

const athletes = ['Anna Berg', 'Johannes Kühn', 'Élodie Marchand', 'Zofia Wiśniewska'];

export function ControlSamples() {
  const styles = useStyles();
  const colors = useColors();
  const [search, setSearch] = useState('');
  const [type, setType] = useState<'competition' | 'camp' | 'training' | null>('camp');
  const [stances, setStances] = useState<string[]>([]);
  const [isFinished, setIsFinished] = useState(false);
  const [isSelecting, setIsSelecting] = useState(false);
  const [happened, setHappened] = useState('Nothing yet');

  const shown = athletes.filter((name) => searchFor(search)(name));
  const report = (what: string) => () => setHappened(what);

  return (
    <View style={styles.samples}>
      <SearchBar value={search} onChangeText={setSearch} />
      <FilterChips
        options={[
          { key: null, label: 'Alle' },
          { key: 'competition', label: 'Wettkampf', color: colors.error },
          { key: 'camp', label: 'Trainingslager', color: colors.warning },
          { key: 'training', label: 'Training', color: colors.primary },
        ]}
        selectedKey={type}
        onSelect={setType}
      />
      <FilterChips
        multiSelect
        options={[
          { key: null, label: 'All' },
          { key: 'prone', label: 'Prone' },
          { key: 'standing', label: 'Standing', color: colors.info },
        ]}
        selectedKeys={stances}
        onToggle={(key) =>
          setStances((keys) => {
            if (key === null) return [];
            return keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key];
          })
        }
      />

      <CollapsibleSection
        sectionId="gallery.open"
        title="Treffer nach Anschlag"
        badge={<Text style={styles.note}>12</Text>}
      >
        <Text style={styles.cardText}>Liegend 92 %, stehend 84 %</Text>
      </CollapsibleSection>
      <CollapsibleSection
        sectionId="gallery.folded"
        title="Schießen unter Belastung bei mehr als neunzig Prozent der maximalen Herzfrequenz"
        defaultCollapsed
      >
        <Text style={styles.cardText}>Noch keine Serien</Text>
      </CollapsibleSection>

      <Text style={styles.note}>{happened}</Text>
      {shown.map((name) => (
        <SwipeableRow
          key={name}
          enabled={!isSelecting}
          leftActions={[
            createEditAction(colors, 'Bearbeiten', report(`Edit ${name}`), `Edit ${name}`),
          ]}
          rightActions={[
            createDeleteAction(colors, 'Löschen', report(`Delete ${name}`), `Delete ${name}`),
          ]}
        >
          <Card
            title={name}
            onPress={report(`Open ${name}`)}
            onLongPress={() => setIsSelecting(!isSelecting)}
          />
        </SwipeableRow>
      ))}
      <SwipeableRow
        leftActions={[
          createFinishTimeAction(colors, 'Finish time', report('Finish time')),
          createToggleFinishedAction(
            colors,
            isFinished,
            { finished: 'Finished', unfinished: 'Not finished' },
            () => setIsFinished(!isFinished),
          ),
        ]}
        rightActions={[
          createStartTimeAction(colors, 'Start time', report('Start time')),
          createEditBibAction(colors, 'Set bib', report('Set bib')),
          createRemoveAction(colors, 'Remove', report('Remove')),
        ]}
      >
        <Card title={isFinished ? 'Entry, finished' : 'Entry'} onPress={report('Open entry')} />
      </SwipeableRow>
      <SwipeableRow
        rightActions={[
          createCustomAction({
            key: 'clone',
            label: 'Duplicate',
            onPress: report('Duplicate'),
            backgroundColor: colors.info,
            textColor: colors.background,
          }),
        ]}
      >
        <Card title="Only to the left" onPress={report('Open')} />
      </SwipeableRow>
    </View>
  );
}

function Card(props: { title: string; onPress: () => void; onLongPress?: () => void }) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={props.onPress}
      onLongPress={props.onLongPress}
      style={({ pressed }) => [styles.card, pressed && styles.cardPressed]}
    >
      <Text style={styles.cardText}>{props.title}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    note: { ...typography.caption, color: colors.textSecondary },
    card: {
      justifyContent: 'center',
      minHeight: 80,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    cardPressed: { opacity: 0.7 },
    cardText: { ...typography.body, color: colors.text },
  }),
);

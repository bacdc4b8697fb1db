/*
 * Shows one group of component samples at a time, under a row of tabs for the theme and another
 * for the group. The chosen group is local state and is looked up in the sections table, while the
 * theme goes through useTheme and so applies beyond this page.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { type ThemeMode, useTheme } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ConflictSamples } from './ConflictSamples';
import { ControlSamples } from './ControlSamples';
import { DateSamples } from './DateSamples';
import { FeedbackSamples } from './FeedbackSamples';
import { FormSamples } from './FormSamples';
import { IconSamples } from './IconSamples';

/**
 * The keys are the tab labels, and their order here is the order of the tabs. The Section type is
 * derived from them, so a new entry is enough to add a group.
 */
const sections = {
  Feedback: FeedbackSamples,
  Forms: FormSamples,
  Controls: ControlSamples,
  Dates: DateSamples,
  Icons: IconSamples,
  Conflicts: ConflictSamples,
};
type Section = keyof typeof sections;

const themeModes: ThemeMode[] = ['dark', 'light', 'system'];

/** Every shared component in one place, to look at while building. */
export function Gallery() {
  const styles = useStyles();
  const { themeMode, setThemeMode } = useTheme();
  const { isTablet, contentMaxWidth } = useResponsive();
  const [section, setSection] = useState<Section>('Feedback');
  // The capital letter matters: JSX would take a lowercase name for a built-in element. Switching
  // groups changes the component type, so React unmounts the old samples and their state starts
  // afresh next time.
  const Samples = sections[section];
  return (
    <ScrollView style={styles.screen}>
      <View
        style={[
          styles.column,
          { maxWidth: contentMaxWidth, padding: isTablet ? spacing.lg : spacing.md },
        ]}
      >
        <Text style={styles.title}>Kestrova</Text>
        <Tabs names={themeModes} selected={themeMode} onSelect={setThemeMode} />
        <Tabs names={Object.keys(sections) as Section[]} selected={section} onSelect={setSection} />
        <Samples />
      </View>
    </ScrollView>
  );
}

/**
 * Holds no selection itself: the parent passes the selected name and gets the pressed one back.
 * Being generic, it hands onSelect the same union the names have, so a theme tab cannot be passed
 * to the section setter by mistake.
 */
function Tabs<Name extends string>(props: {
  names: Name[];
  selected: Name;
  onSelect: (name: Name) => void;
}) {
  const styles = useStyles();
  return (
    <View role="tablist" style={styles.tabs}>
      {props.names.map((name) => (
        <Pressable
          key={name}
          role="tab"
          aria-selected={name === props.selected}
          onPress={() => props.onSelect(name)}
          style={[styles.tab, name === props.selected && styles.tabSelected]}
        >
          <Text style={styles.tabText}>{name}</Text>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * Unselected tabs have a border too, in a quieter colour. Selecting one changes just the colour,
 * so the row does not shift.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: colors.background },
    column: { width: '100%', alignSelf: 'center', gap: spacing.md },
    title: { ...typography.h1, color: colors.textAccent },
    tabs: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    tab: {
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
    },
    tabSelected: { borderColor: colors.textAccent },
    tabText: { ...typography.caption, color: colors.text },
  }),
);

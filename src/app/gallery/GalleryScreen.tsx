/*
 * The gallery as a screen inside the app's navigation, with a back button and a scrolling frame.
 * Two tab rows drive it: one passes the theme mode to the theme provider, the other picks an entry
 * from the sections table, whose component is rendered below.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { type ThemeMode, useTheme } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ConflictSamples } from './ConflictSamples';
import { ControlSamples } from './ControlSamples';
import { DateSamples } from './DateSamples';
import { DiarySamples } from './DiarySamples';
import { FeedbackSamples } from './FeedbackSamples';
import { FormSamples } from './FormSamples';
import { HealthChartSamples } from './HealthChartSamples';
import { HealthSamples } from './HealthSamples';
import { IconSamples } from './IconSamples';
import { RecorderPanelSamples } from './RecorderPanelSamples';
import { RecordSamples } from './RecordSamples';
import { ShootingSamples } from './ShootingSamples';
import { WidgetSamples } from './WidgetSamples';

/**
 * Keys appear as tab text exactly as written, which is why 'Health charts' has a space and needs
 * quotes. The components are imported up front, so sample data built at module level exists as
 * soon as this screen's module loads, even though one group is rendered at a time.
 */
const sections = {
  Feedback: FeedbackSamples,
  Forms: FormSamples,
  Records: RecordSamples,
  Controls: ControlSamples,
  Dates: DateSamples,
  Diary: DiarySamples,
  Health: HealthSamples,
  'Health charts': HealthChartSamples,
  Widgets: WidgetSamples,
  Icons: IconSamples,
  Conflicts: ConflictSamples,
  Panels: RecorderPanelSamples,
  Target: ShootingSamples,
};
type Section = keyof typeof sections;

/**
 * Written out by hand, because a type leaves no list behind at run time. The annotation rejects a
 * wrong mode but does not notice one that is absent.
 */
const themeModes: ThemeMode[] = ['dark', 'light', 'system'];

/** Every shared component in one place, to look at while building. */
export function GalleryScreen() {
  const styles = useStyles();
  const navigation = useNavigation();
  const { themeMode, setThemeMode } = useTheme();
  // Lives in this component, so a newly mounted screen starts at Feedback again.
  const [section, setSection] = useState<Section>('Feedback');
  // Rendered as a component, not called as a function, so each group keeps its hooks to itself.
  // Calling it would mix different numbers of hooks into this screen when the tab changes.
  const Samples = sections[section];
  return (
    <ScreenFrame title="Gallery" onBack={navigation.goBack} scrolls>
      <View style={styles.samples}>
        <Tabs names={themeModes} selected={themeMode} onSelect={setThemeMode} />
        <Tabs names={Object.keys(sections) as Section[]} selected={section} onSelect={setSection} />
        <Samples />
      </View>
    </ScreenFrame>
  );
}

/**
 * Both rows use this with different name types. Names double as React keys, so they have to be
 * unique within a row. Selection is a plain comparison with the parent's value, which feeds the
 * accessibility state and the highlight alike, so the two cannot disagree.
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
 * The tab row wraps, since this many sections may not fit on one line of a narrow screen.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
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

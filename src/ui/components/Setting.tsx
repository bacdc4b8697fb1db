import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';
import { Slider } from './Slider';
import type { SliderProps } from './Slider.types';
import { SwitchTrack } from './SwitchTrack';

interface Props {
  title: string;
  description?: string;
}

/** A setting with its control below. */
export function Setting({ children, ...texts }: Props & { children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.setting}>
      <Texts {...texts} />
      {children}
    </View>
  );
}

interface ToggleProps extends Props {
  value: boolean;
  onToggle: () => void;
}

/** A press anywhere on the row switches it: gloves don't hit a small switch. */
export function ToggleSetting({ value, onToggle, ...texts }: ToggleProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="switch"
      aria-label={texts.title}
      aria-checked={value}
      accessibilityHint={texts.description}
      onPress={onToggle}
      style={[styles.setting, styles.toggle]}
    >
      <Texts {...texts} />
      <SwitchTrack isOn={value} />
    </Pressable>
  );
}

interface SliderSettingProps extends Omit<SliderProps, 'label'> {
  title: string;
}

/** The value stands beside the title. */
export function SliderSetting({ title, ...slider }: SliderSettingProps) {
  const styles = useStyles();
  return (
    <View style={styles.setting}>
      <View aria-hidden style={styles.valued}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.value}>{slider.valueText}</Text>
      </View>
      <View style={styles.slider}>
        <Slider label={title} {...slider} />
      </View>
    </View>
  );
}

function Texts({ title, description }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.texts}>
      <Text style={styles.title}>{title}</Text>
      {description && <Text style={styles.description}>{description}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    setting: {
      gap: 12,
      paddingVertical: 14,
      borderBottomWidth: 1,
      borderBottomColor: colors.surfaceLight,
    },
    toggle: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 60 },
    texts: { flexShrink: 1, flexGrow: 1, gap: 2 },
    title: { fontSize: 15, fontWeight: typography.weights.medium, color: colors.text },
    description: { ...typography.small, color: colors.textSecondary },
    valued: { flexDirection: 'row', justifyContent: 'space-between', gap: spacing.md },
    value: { fontSize: 15, fontVariant: ['tabular-nums'], color: colors.textSecondary },
    slider: { flexDirection: 'row' },
  }),
);

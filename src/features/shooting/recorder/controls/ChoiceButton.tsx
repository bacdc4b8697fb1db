import type { ReactNode } from 'react';
import { StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { pressChoice } from '../commands';
import { useTargetBook } from '../useRecorder';
import type { RecorderLayout } from './controlSizes';

interface Props {
  layout: RecorderLayout;
  /** Said by screen readers, and written where the layout has room. */
  label: string;
  letter?: string;
  icon?: ReactNode;
  isActive: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** One of the choices for the current target: its type or stance. */
export function ChoiceButton({ layout, label, letter, icon, isActive, disabled, onPress }: Props) {
  const styles = useStyles();
  const book = useTargetBook();
  const isRound = layout === 'phone' || layout === 'phoneLandscape';
  const writtenLabel = letter && layout !== 'tablet' ? letter : label;
  return (
    <Pressable
      {...spokenChoice(isActive)}
      aria-label={label}
      disabled={disabled}
      onPress={() => {
        if (!isActive) pressChoice(book, label, onPress);
      }}
      style={[touchAreas[layout], disabled && styles.disabled]}
    >
      <View style={[styles.face, faces[layout], isActive && styles.active]}>
        {icon}
        {!(isRound && icon) && (
          <Text
            numberOfLines={1}
            style={[styles.text, labels[layout], isActive && styles.activeText]}
          >
            {writtenLabel}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

// Gloved thumbs get more room than is drawn.
const touchAreas = StyleSheet.create<Record<RecorderLayout, ViewStyle>>({
  phone: { flex: 1, alignItems: 'center', justifyContent: 'center', minHeight: 44 },
  phoneLandscape: {
    alignItems: 'center',
    justifyContent: 'center',
    width: '50%',
    minHeight: 44,
  },
  tablet: { justifyContent: 'center', minHeight: 44 },
  tabletLandscape: { flex: 1, justifyContent: 'center' },
});

const faces = StyleSheet.create<Record<RecorderLayout, ViewStyle>>({
  phone: { width: 30, height: 30, borderRadius: borderRadius.full },
  phoneLandscape: { width: 30, height: 30, borderRadius: borderRadius.full },
  tablet: { minHeight: 36, paddingHorizontal: 14, borderRadius: borderRadius.full },
  tabletLandscape: { minHeight: 44, paddingHorizontal: 4, borderRadius: borderRadius.md },
});

const labels = StyleSheet.create({
  phone: { fontSize: 12 },
  phoneLandscape: { fontSize: 12 },
  tablet: { fontSize: 12 },
  tabletLandscape: { fontSize: 13 },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    face: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      backgroundColor: colors.surfaceLight,
    },
    active: { backgroundColor: colors.primary },
    text: { fontWeight: typography.weights.semibold, color: colors.text },
    activeText: { color: colors.textDark },
    disabled: { opacity: 0.6 },
  }),
);

import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useFieldStyles } from './fieldStyles';

/** Chips as a field of a form; they speak the label themselves. */
export function LabelledChips({ label, children }: { label: string; children: ReactNode }) {
  const fieldStyles = useFieldStyles();
  return (
    <View style={fieldStyles.field}>
      <Text aria-hidden style={fieldStyles.label}>
        {label}
      </Text>
      {children}
    </View>
  );
}

import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

export function SampleButton({ label, onPress }: { label: string; onPress: () => void }) {
  const styles = useStyles();
  return (
    <Pressable role="button" onPress={onPress} style={styles.button}>
      <Text style={styles.text}>{label}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    text: { ...typography.body, color: colors.text },
  }),
);

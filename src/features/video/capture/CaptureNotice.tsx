import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  children: string;
  /** Below the words. */
  action?: ReactNode;
}

/** In place of the camera's picture. */
export function CaptureNotice({ children, action }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.place}>
      <Text {...spokenStatus} style={styles.text}>
        {children}
      </Text>
      {action}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    place: { flex: 1, justifyContent: 'center', gap: spacing.lg, padding: spacing.lg },
    text: { ...typography.body, textAlign: 'center', color: colors.textSecondary },
  }),
);

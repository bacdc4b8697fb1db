import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  icon?: ReactNode;
  text: string;
  /** What helps, as adding the first one. */
  action?: { label: string; onPress: () => void };
}

/** In place of a group's records. */
export function EmptyRecords({ icon, text, action }: Props) {
  const styles = useStyles();
  return (
    <Card style={styles.card}>
      {icon}
      <Text style={styles.text}>{text}</Text>
      {action && <ActionButton look="quiet" {...action} />}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { alignItems: 'center' },
    text: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);

import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  icon?: ReactNode;
  text: string;
  /** For those who may add the first one. */
  add?: { label: string; onPress: () => void };
}

/** In place of a group's records. */
export function EmptyRecords({ icon, text, add }: Props) {
  const styles = useStyles();
  return (
    <Card style={styles.card}>
      {icon}
      <Text style={styles.text}>{text}</Text>
      {add && <ActionButton look="quiet" {...add} />}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { alignItems: 'center' },
    text: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);

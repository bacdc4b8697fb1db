import { StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

/** Above the rows. */
export function HistoryCount({ text }: { text: string }) {
  const styles = useStyles();
  return <Text style={styles.text}>{text}</Text>;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ text: { ...typography.caption, color: colors.textSecondary } }),
);

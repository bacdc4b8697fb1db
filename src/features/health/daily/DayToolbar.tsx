import { StyleSheet, Text } from 'react-native';
import { formatDate } from '@/shared/dateFormat';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { HealthSettingsButton } from './HealthSettingsButton';

/** Where the screen's header doesn't tell the day. */
export function DayToolbar({ athleteId }: { athleteId: string }) {
  const styles = useStyles();
  return (
    <ContentColumn style={styles.bar}>
      <Text style={styles.date}>{formatDate(useToday())}</Text>
      <HealthSettingsButton athleteId={athleteId} />
    </ContentColumn>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      marginTop: -spacing.sm,
      marginBottom: -12,
      minHeight: 44,
    },
    date: { ...typography.caption, flex: 1, color: colors.textSecondary },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { toggleArchived } from '../archiveAthlete';
import type { Athlete } from '../model/athlete';
import { PromoteButton } from './PromoteButton';

/** What only the owner decides: whether the athlete belongs to the roster. */
export function AthleteManagement({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isArchived = Boolean(athlete.archived_at);
  return (
    <View style={styles.column}>
      {athlete.is_guest && <PromoteButton guest={athlete} />}
      <Pressable role="button" onPress={() => void toggleArchived(athlete)} style={styles.button}>
        <Text style={isArchived ? styles.mainText : styles.quietText}>
          {t(isArchived ? 'athletes.unarchive' : 'athletes.archive')}
        </Text>
      </Pressable>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      borderRadius: borderRadius.md,
    },
    mainText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
    quietText: { ...typography.body, color: colors.textSecondary },
  }),
);

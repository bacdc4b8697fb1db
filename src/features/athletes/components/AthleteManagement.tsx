import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { toggleArchived } from '../archiveAthlete';
import type { Athlete } from '../model/athlete';
import { askToPromoteGuest } from '../promoteGuest';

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

function PromoteButton({ guest }: { guest: Athlete }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isOnline = useStore((state) => state.isOnline);
  const [isBusy, setIsBusy] = useState(false);
  const promote = async () => {
    setIsBusy(true);
    await askToPromoteGuest(guest);
    setIsBusy(false);
  };
  return (
    <Pressable
      role="button"
      aria-label={t('athletes.promoteToRoster')}
      aria-busy={isBusy}
      disabled={isBusy}
      onPress={() => void promote()}
      style={[styles.button, styles.outlined, !isOnline && styles.dimmed]}
    >
      {isBusy ? (
        <ActivityIndicator color={colors.textAccent} />
      ) : (
        <Text style={styles.mainText}>{t('athletes.promoteToRoster')}</Text>
      )}
    </Pressable>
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
    outlined: { borderWidth: 1.5, borderColor: colors.textAccent },
    dimmed: { opacity: 0.5 },
    mainText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
    quietText: { ...typography.body, color: colors.textSecondary },
  }),
);

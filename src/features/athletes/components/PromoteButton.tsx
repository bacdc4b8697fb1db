import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { Athlete } from '../model/athlete';
import { askToPromoteGuest } from '../promoteGuest';

/** Takes an event's guest into the roster; for the owner alone. */
export function PromoteButton({ guest }: { guest: Athlete }) {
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
      style={[styles.button, !isOnline && styles.dimmed]}
    >
      {isBusy ? (
        <ActivityIndicator color={colors.textAccent} />
      ) : (
        <Text style={styles.text}>{t('athletes.promoteToRoster')}</Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      borderRadius: borderRadius.md,
      borderWidth: 1.5,
      borderColor: colors.textAccent,
    },
    dimmed: { opacity: 0.5 },
    text: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textAccent,
    },
  }),
);

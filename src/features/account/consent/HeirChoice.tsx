import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { RadioMark } from '@/ui/components/RadioMark';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import {
  athleteDisplayName,
  type DeletionPreview,
  ownerDisplayName,
} from '../model/deletionPreview';

interface Props {
  athlete: DeletionPreview['needs_selection'][number];
  /** The heir; empty when the athlete goes with the account. */
  decision: string;
  onDecide: (heirId: string) => void;
}

export function HeirChoice({ athlete, decision, onDecide }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const name = athleteDisplayName(athlete);
  const heirs = (athlete.shared_with ?? []).map((user) => ({
    id: String(user.user_id),
    label: t('settings.deleteAccountHandOverTo', { name: ownerDisplayName(user) }),
    email: user.email?.trim(),
  }));
  // Whoever lost the athlete meanwhile can't take over.
  const chosen = heirs.some(({ id }) => id === decision) ? decision : '';
  const deletion = { id: '', label: t('settings.deleteAccountDeleteAthlete'), email: undefined };
  return (
    <View role="radiogroup" aria-label={name} style={styles.choice}>
      <Text style={styles.name}>{name}</Text>
      {[deletion, ...heirs].map(({ id, label, email }) => {
        const isChosen = id === chosen;
        return (
          <Pressable
            key={id}
            role="radio"
            aria-checked={isChosen}
            onPress={() => onDecide(id)}
            style={[styles.option, isChosen && (id ? styles.kept : styles.lost)]}
          >
            <RadioMark isChosen={isChosen} color={id ? undefined : colors.error} />
            <View style={styles.texts}>
              <Text style={[styles.label, isChosen && !id && styles.lostLabel]}>{label}</Text>
              {email && <Text style={styles.email}>{email}</Text>}
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    choice: { gap: spacing.sm, marginTop: spacing.xs },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    option: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 52,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
    },
    kept: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    lost: { borderColor: colors.error },
    texts: { flex: 1 },
    label: { ...typography.caption, color: colors.text },
    lostLabel: { color: colors.textError },
    email: { ...typography.small, color: colors.textSecondary },
  }),
);

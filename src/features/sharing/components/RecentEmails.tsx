import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { RecentShareEmail } from '../model/shares';

interface Props {
  recent: readonly RecentShareEmail[];
  typed: string;
  onSelect: (email: string) => void;
}

/** With whom the user shared lately. */
export function RecentEmails({ recent, typed, onSelect }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  if (recent.length === 0) return null;
  return (
    <View style={fieldStyles.field}>
      <Text style={fieldStyles.label}>{t('share.recentEmails')}</Text>
      <View style={styles.chips}>
        {recent.map(({ email, name }) => {
          const isChosen = typed.toLowerCase() === email;
          return (
            <Pressable
              key={email}
              {...spokenChoice(isChosen)}
              onPress={() => onSelect(email)}
              style={[styles.chip, isChosen && styles.chosen]}
            >
              <Text numberOfLines={1} style={styles.name}>
                {name || email}
              </Text>
              {name ? (
                <Text numberOfLines={1} style={styles.email}>
                  {email}
                </Text>
              ) : null}
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    chip: {
      maxWidth: '100%',
      justifyContent: 'center',
      minHeight: 48,
      paddingHorizontal: 12,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    chosen: { borderColor: colors.textAccent },
    name: { ...typography.caption, color: colors.text },
    email: { ...typography.small, color: colors.textSecondary },
  }),
);

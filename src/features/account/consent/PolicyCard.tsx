import IconFileText from '@tabler/icons-react-native/IconFileText';
import IconShield from '@tabler/icons-react-native/IconShield';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { CheckMark } from '@/ui/components/CheckMark';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type ConsentType, consentTextKeys, REQUIRED_CONSENT_TYPES } from '../model/consents';
import { RequiredBadge } from './RequiredBadge';

interface Props {
  type: ConsentType;
  /** Below the description. */
  note?: string;
  isTicked: boolean;
  onToggle: () => void;
}

/** One consent to tick. */
export function PolicyCard({ type, note, isTicked, onToggle }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { title, description } = consentTextKeys(type);
  const Icon = type === 'terms_privacy' ? IconFileText : IconShield;
  const toggle = () => {
    haptics.light();
    onToggle();
  };
  return (
    <Pressable
      role="checkbox"
      aria-checked={isTicked}
      aria-label={t(title, { defaultValue: type })}
      onPress={toggle}
      style={[styles.card, isTicked && styles.ticked]}
    >
      <View style={styles.icon}>
        <Icon size={22} color={colors.textAccent} />
      </View>
      <View style={styles.texts}>
        <Text style={styles.title}>{t(title, { defaultValue: type })}</Text>
        {REQUIRED_CONSENT_TYPES.includes(type) && <RequiredBadge />}
        <Text style={styles.description}>{t(description, { defaultValue: '' })}</Text>
        {note && <Text style={[styles.description, styles.note]}>{note}</Text>}
      </View>
      <CheckMark isRound isOn={isTicked} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      borderWidth: 2,
      borderColor: colors.surfaceLight,
    },
    ticked: { borderColor: colors.primary, backgroundColor: colors.primaryLight },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1, gap: spacing.xs },
    title: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    description: { ...typography.caption, lineHeight: 20, color: colors.textSecondary },
    note: { fontStyle: 'italic' },
  }),
);

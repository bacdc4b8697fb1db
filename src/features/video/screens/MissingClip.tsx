import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/** The file is gone, or another one is in its place. */
export function MissingClip({ onChooseClip }: { onChooseClip: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View {...spokenAlert} style={styles.banner}>
      <Text style={styles.text}>{t('videoAnalyzer.sourceUnavailable')}</Text>
      <ActionButton label={t('videoAnalyzer.relinkVideo')} onPress={onChooseClip} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    banner: {
      alignSelf: 'center',
      width: '100%',
      maxWidth: 400,
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    text: { ...typography.body, textAlign: 'center', color: colors.textWarning },
  }),
);

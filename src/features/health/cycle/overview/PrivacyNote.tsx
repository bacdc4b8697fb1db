import IconShieldCheck from '@tabler/icons-react-native/IconShieldCheck';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { InfoButton } from './InfoButton';

export function PrivacyNote() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.line}>
      <IconShieldCheck size={20} color={colors.success} />
      <Text style={styles.text}>{t('cycle.privacy.dataPrivate')}</Text>
      <InfoButton title={t('cycle.privacy.infoTitle')} message={t('cycle.privacy.infoMessage')} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      paddingHorizontal: spacing.md,
    },
    text: { ...typography.caption, flex: 1, color: colors.text },
  }),
);

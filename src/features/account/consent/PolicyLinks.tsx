/*
 * Renders a wrapping row of two underlined links, one to the terms of service and one to the
 * privacy policy. Pressing a link hands its address to openAddress, and a falsy result is logged
 * as an error together with the address.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { openAddress } from '@/platform/openAddress';
import { PRIVACY_POLICY_URL, TERMS_OF_SERVICE_URL } from '@/shared/legalLinks';
import { logger } from '@/shared/logger';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

/** To the texts that the consents are about. */
export function PolicyLinks() {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.links}>
      <PolicyLink label={t('consent.viewTerms')} address={TERMS_OF_SERVICE_URL} />
      <PolicyLink label={t('consent.viewPrivacy')} address={PRIVACY_POLICY_URL} />
    </View>
  );
}

export function PolicyLink({ label, address }: { label: string; address: string }) {
  const styles = useStyles();
  const open = async () => {
    if (!(await openAddress(address))) logger.error('[PolicyLinks] Failed to open URL:', address);
  };
  return (
    <Pressable role="link" onPress={open} style={styles.link}>
      <Text style={styles.text}>{label}</Text>
    </Pressable>
  );
}

/**
 * The minimum height of 48 gives the small caption text a tall area to press. With flexWrap the
 * second link moves to a new row when long translations do not fit side by side.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    links: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.lg },
    link: { justifyContent: 'center', minHeight: 48 },
    text: { ...typography.caption, color: colors.textAccent, textDecorationLine: 'underline' },
  }),
);

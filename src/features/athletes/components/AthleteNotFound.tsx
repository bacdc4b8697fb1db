import { useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

/** In place of a screen whose athlete has left the device meanwhile. */
export function AthleteNotFound() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation();
  return (
    <ScreenFrame needsNoRecords onBack={() => navigation.goBack()}>
      <Text {...spokenAlert} style={styles.text}>
        {t('athletes.notFound')}
      </Text>
    </ScreenFrame>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    text: { ...typography.body, padding: spacing.lg, textAlign: 'center', color: colors.textError },
  }),
);

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import type { TabRoutes } from '@/shared/routes';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { describeGeometry } from '../model/panelGeometry';
import type { PanelAnswer } from '../usePanelFeed';

/** Which panel is connected, or the way to one. */
export function PanelStatus() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const device = useStore((state) => state.ledPanelDevice);
  if (device) {
    const size = describeGeometry(device.geometry);
    return (
      <View style={styles.card}>
        <CardStrip color={colors.success} />
        <Text style={styles.name}>{t('liveEvent.connected', { name: device.name, size })}</Text>
      </View>
    );
  }
  return (
    <Pressable
      role="button"
      onPress={() => navigation.navigate('Settings', { screen: 'LedPanel', initial: false })}
      style={styles.card}
    >
      <CardStrip color={colors.warning} />
      <Text style={styles.name}>{t('liveEvent.notConnected')}</Text>
      <Text style={styles.link}>{`${t('liveEvent.openPanelSettings')} →`}</Text>
    </Pressable>
  );
}

const answers: Record<PanelAnswer, TextKey> = {
  shown: 'liveEvent.text.status.shown',
  failed: 'liveEvent.text.status.failed',
  busy: 'liveEvent.text.status.busy',
  inUse: 'ledPanel.panelInUse',
};

/** Whether the panel took what it was sent. */
export function PanelAnswerLine({ answer }: { answer: PanelAnswer | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Text {...spokenStatus} style={[styles.answer, answer !== 'shown' && styles.problem]}>
      {answer && t(answers[answer])}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      padding: spacing.md,
      paddingLeft: spacing.lg,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
      overflow: 'hidden',
    },
    name: { ...typography.body, color: colors.text },
    link: { ...typography.caption, color: colors.textAccent, marginTop: spacing.xs },
    // It keeps its place: what comes below must not move under a finger.
    answer: { ...typography.caption, color: colors.textSecondary, minHeight: 20 },
    problem: { color: colors.textWarning },
  }),
);

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { AppModal } from '@/ui/components/AppModal';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActionButton } from '../components/ActionButton';
import { NoticeBox } from '../components/NoticeBox';
import type { ConsentType } from '../model/consents';

interface Props {
  visible: boolean;
  /** One whose withdrawal deletes data. */
  consentType: ConsentType;
  /** Tells by itself how it went. */
  onConfirm: () => Promise<void>;
  onCancel: () => void;
}

const losses = {
  health: ['healthData.sleep', 'healthData.fitnessMetrics', 'healthData.workouts'],
  cycle: ['cycleData.periods', 'cycleData.bbt', 'cycleData.predictions'],
};

/** Says what goes with a consent before it is withdrawn. */
export function ConsentWithdrawalModal({ visible, consentType, onConfirm, onCancel }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isConfirming, setIsConfirming] = useState(false);
  const kind = consentType === 'health_data' ? 'health' : 'cycle';
  const title = t(`consent.withdrawal.${kind}Title`);
  const confirm = async () => {
    setIsConfirming(true);
    await onConfirm();
    setIsConfirming(false);
  };
  return (
    <AppModal visible={visible} placement="center" label={title} onClose={onCancel}>
      <ScrollView style={styles.scroll} contentContainerStyle={styles.body}>
        <View style={styles.head}>
          <WarningIcon size={40} color={colors.warning} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
        </View>
        <Text style={styles.description}>{t(`consent.withdrawal.${kind}Description`)}</Text>
        <View style={styles.losses}>
          <Text style={styles.lossesTitle}>{t('consent.withdrawal.willBeDeleted')}</Text>
          {losses[kind].map((key) => (
            <View key={key} style={styles.loss}>
              <Text aria-hidden style={styles.bullet}>
                •
              </Text>
              <Text style={styles.lossText}>{t(`consent.withdrawal.${key}`)}</Text>
            </View>
          ))}
        </View>
        <NoticeBox tone="error" text={t('consent.withdrawal.cannotUndo')} />
      </ScrollView>
      <View style={styles.buttons}>
        <ActionButton
          look="danger"
          label={t('consent.withdrawal.confirmDelete')}
          isBusy={isConfirming}
          onPress={confirm}
        />
        <ActionButton
          look="plain"
          label={t('common.cancel')}
          disabled={isConfirming}
          onPress={onCancel}
        />
      </View>
    </AppModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    head: { alignItems: 'center', gap: spacing.sm },
    title: { ...typography.h3, textAlign: 'center', color: colors.text },
    scroll: { flexGrow: 0, flexShrink: 1 },
    body: { gap: spacing.md },
    description: {
      ...typography.body,
      lineHeight: 22,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    losses: { gap: spacing.xs },
    lossesTitle: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    loss: { flexDirection: 'row', gap: spacing.sm },
    bullet: { ...typography.body, color: colors.error },
    lossText: { ...typography.body, flex: 1, color: colors.text },
    buttons: { gap: spacing.sm },
  }),
);

import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { NoticeBox } from '../components/NoticeBox';
import type { ConsentType } from '../model/consents';
import { ConsentDialog } from './ConsentDialog';

interface Props {
  visible: boolean;
  /** One whose withdrawal deletes data. */
  consentType: ConsentType;
  /** Tells by itself how it went. */
  onConfirm: () => Promise<unknown>;
  onCancel: () => void;
}

const losses = {
  health: ['healthData.sleep', 'healthData.fitnessMetrics', 'healthData.workouts'],
  cycle: ['cycleData.periods', 'cycleData.bbt', 'cycleData.predictions'],
} as const;

/** Says what goes with a consent before it is withdrawn. */
export function ConsentWithdrawalModal({ visible, consentType, onConfirm, onCancel }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isConfirming, setIsConfirming] = useState(false);
  const kind = consentType === 'health_data' ? 'health' : 'cycle';
  const confirm = async () => {
    setIsConfirming(true);
    await onConfirm();
    setIsConfirming(false);
  };
  return (
    <ConsentDialog
      visible={visible}
      onClose={onCancel}
      icon={<WarningIcon size={40} color={colors.warning} />}
      title={t(`consent.withdrawal.${kind}Title`)}
      description={t(`consent.withdrawal.${kind}Description`)}
      buttons={
        <>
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
        </>
      }
    >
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
      {kind === 'health' && <Text style={styles.kept}>{t('consent.withdrawal.diaryStays')}</Text>}
      <NoticeBox tone="error" text={t('consent.withdrawal.cannotUndo')} />
    </ConsentDialog>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    losses: { gap: spacing.xs },
    lossesTitle: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    loss: { flexDirection: 'row', gap: spacing.sm },
    bullet: { ...typography.body, color: colors.textError },
    kept: { ...typography.caption, color: colors.text },
    lossText: { ...typography.body, flex: 1, color: colors.text },
  }),
);

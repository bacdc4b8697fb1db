import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { manageHealthStore } from '../settings/commands';
import type { WorkoutFetchError } from './availableWorkouts';

interface Props {
  error: WorkoutFetchError;
  isReading: boolean;
  onRetry: () => void;
}

const texts = {
  permission_denied: 'health.workouts.permissionNeeded',
  unavailable: 'health.workouts.unavailable',
  network: 'health.workouts.networkError',
} as const;

/** Why no workouts are offered, and what helps. */
export function WorkoutFailure({ error, isReading, onRetry }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <Text style={styles.text}>{t(texts[error.type])}</Text>
      <ButtonRow>
        {error.type === 'permission_denied' && (
          <ActionButton
            look="choice"
            label={t('health.workouts.openSettings')}
            onPress={manageHealthStore}
          />
        )}
        <ActionButton
          look="choice"
          label={t('common.retry')}
          disabled={isReading}
          onPress={onRetry}
        />
      </ButtonRow>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.sm },
    text: { ...typography.body, color: colors.text },
  }),
);

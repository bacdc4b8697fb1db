import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { HealthSyncError } from '../import/syncEngine';
import { syncErrorTexts } from '../import/syncErrorTexts';

interface Props {
  error: Pick<HealthSyncError, 'type' | 'recoverable'>;
  onRetry: () => Promise<unknown>;
}

/** Why today's values are missing. */
export function HealthSyncErrorBanner({ error, onRetry }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isBusy, run } = useOneAtATime();
  return (
    <View role="alert" style={styles.banner}>
      <WarningIcon size={20} color={colors.warning} />
      <Text style={styles.text}>{t(syncErrorTexts[error.type] ?? 'health.sync.error')}</Text>
      {error.recoverable && (
        <ActionButton
          look="quiet"
          Icon={RefreshIcon}
          label={t(isBusy ? 'health.sync.retrying' : 'health.sync.retry')}
          isBusy={isBusy}
          onPress={() => void run('[HealthSync] Retry failed:', 'health.sync.error', onRetry)}
        />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    banner: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
      minHeight: 52,
      paddingLeft: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.warning}20`,
    },
    // The button gets a line of its own on a phone.
    text: {
      ...typography.caption,
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 200,
      paddingVertical: 12,
      color: colors.text,
    },
  }),
);

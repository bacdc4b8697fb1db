import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { haptics } from '@/ui/haptics';
import { useEndOnBack } from '@/ui/hooks/useEndOnBack';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  count: number;
  areAllSelected: boolean;
  isBusy?: boolean;
  onToggleAll: () => void;
  /** The user picks none any more. */
  onEnd: () => void;
  testID?: string;
  /** What can be done to the picked ones. */
  children: ReactNode;
}

/** Stands below a list of shootings while some are being picked. */
export function ShootingSelectionBar(props: Props) {
  const { count, areAllSelected, isBusy, onToggleAll, testID, children } = props;
  useEndOnBack(props.onEnd, isBusy);
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View testID={testID} style={styles.bar}>
      <ContentColumn style={styles.content}>
        <View style={styles.line}>
          <Text {...spokenStatus} style={styles.count}>
            {t('shooting.selectedCount', { count })}
          </Text>
          <ActionButton
            look="quiet"
            label={t(areAllSelected ? 'common.clear' : 'shooting.selectAll')}
            disabled={isBusy}
            onPress={() => {
              haptics.light();
              onToggleAll();
            }}
          />
        </View>
        {children}
      </ContentColumn>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: {
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    content: { gap: spacing.xs, marginBottom: 0, paddingBottom: spacing.md },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    count: { flex: 1, ...typography.body, color: colors.text },
  }),
);

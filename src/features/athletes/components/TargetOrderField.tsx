import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { DryFireBoard } from '@/features/shooting/components/DryFireBoard';
import type { Stance } from '@/features/shooting/model/shot';
import {
  draftToOrder,
  emptyTargetOrderDraft,
  type TargetOrderDraft,
  tapTargetOrder,
} from '@/features/shooting/model/targetOrder';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  stance: Stance;
  draft: TargetOrderDraft;
  onChange: (draft: TargetOrderDraft) => void;
}

export function TargetOrderField({ stance, draft, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const name = t(`shooting.${stance}`);
  const change = (next: TargetOrderDraft) => {
    haptics.light();
    onChange(next);
  };
  return (
    <View role="group" aria-label={name}>
      <View style={styles.header}>
        <Text role="heading" aria-level={3} style={styles.stance}>
          {name}
        </Text>
        <Pressable
          role="button"
          aria-label={`${name}: ${t('athletes.targetOrder.reset')}`}
          onPress={() => change(emptyTargetOrderDraft())}
          style={styles.reset}
        >
          <Text style={styles.resetText}>{t('athletes.targetOrder.reset')}</Text>
        </Pressable>
      </View>
      <View style={styles.row}>
        <DryFireBoard
          showHits={false}
          order={draft}
          onToggle={(index) => change(tapTargetOrder(draft, index))}
        />
        {!draftToOrder(draft) && (
          <Text style={styles.notSet}>{t('athletes.targetOrder.notSet')}</Text>
        )}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    stance: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    reset: { justifyContent: 'center', minHeight: 44, paddingLeft: spacing.md },
    resetText: { ...typography.caption, color: colors.textAccent },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    notSet: { ...typography.caption, flexShrink: 1, color: colors.textSecondary },
  }),
);

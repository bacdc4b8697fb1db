import { memo, useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, Text } from 'react-native';
import { formatDateShort } from '@/shared/dateFormat';
import { translateSessionType } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { combineWithBoard } from '../../model/dryFireBoard';
import { isSameTarget, type RecorderTarget, type TargetKey } from '../engine/recorderTarget';

interface Props {
  /** All that can be laid over the current one; there may be hundreds. */
  targets: readonly RecorderTarget[];
  selected: readonly TargetKey[];
  onToggle: (target: TargetKey) => void;
  onClear: () => void;
}

export function CompareChips({ targets, selected, onToggle, onClear }: Props) {
  const { t } = useTranslation();
  const renderItem = useCallback(
    ({ item }: { item: RecorderTarget }) => (
      <TargetChip
        target={item}
        isSelected={selected.some((key) => isSameTarget(key, item))}
        onToggle={onToggle}
      />
    ),
    [selected, onToggle],
  );
  return (
    <FlatList
      horizontal
      data={targets}
      keyExtractor={(target) => `${target.sessionId}:${target.targetNumber}`}
      renderItem={renderItem}
      ListHeaderComponent={
        <Chip isSelected={selected.length === 0} onPress={onClear} lines={[t('common.none')]} />
      }
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      initialNumToRender={8}
      windowSize={3}
    />
  );
}

interface TargetChipProps {
  target: RecorderTarget;
  isSelected: boolean;
  onToggle: (target: TargetKey) => void;
}

const TargetChip = memo(function TargetChip({ target, isSelected, onToggle }: TargetChipProps) {
  const { t } = useTranslation();
  const { hits, shots } = combineWithBoard([target]);
  const today = useToday();
  const { date = today, time } = target;
  const when = date === today ? time || '--:--' : [formatDateShort(date), time].join(' ');
  return (
    <Chip
      isSelected={isSelected}
      onPress={() => onToggle(target)}
      lines={[
        `${when} · ${translateSessionType(t, target.type).charAt(0)}`,
        `${t(`shooting.${target.stance}`)} · ${hits}/${shots}`,
      ]}
    />
  );
});

function Chip(props: { isSelected: boolean; onPress: () => void; lines: string[] }) {
  const styles = useStyles();
  const [title, details] = props.lines;
  return (
    <Pressable
      role="checkbox"
      aria-checked={props.isSelected}
      onPress={props.onPress}
      style={[styles.chip, props.isSelected && styles.selected]}
    >
      <Text style={[styles.title, props.isSelected && styles.selectedText]}>{title}</Text>
      {details && (
        <Text style={[styles.details, props.isSelected && styles.selectedText]}>{details}</Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chip: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      marginRight: spacing.sm,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
      borderWidth: 2,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.background,
    },
    selected: { borderColor: colors.primary, backgroundColor: colors.primary },
    title: {
      fontSize: 14,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    details: { fontSize: 11, color: colors.textSecondary },
    selectedText: { color: colors.textDark },
  }),
);

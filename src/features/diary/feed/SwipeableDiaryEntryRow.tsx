import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import { showDialog } from '@/shared/dialogs';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { DOTS_ROOM, SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createCustomAction, createDeleteAction, createEditAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { entryName } from '../entryName';
import { EntryTypeBadge } from '../icons/EntryTypeBadge';
import { getEntryTypeColor } from '../icons/typeColors';
import type { DiaryEntry } from '../model/diaryEntry';
import { CheckInCardBody } from './CheckInCardBody';
import { EntryFigures } from './EntryFigures';
import { entryInWords } from './entryInWords';
import { VisibilityIcon } from './VisibilityIcon';

interface Props {
  /** With its activities. */
  entry: DiaryEntry;
  /** There is more room above it. */
  isApart: boolean;
  isTablet?: boolean;
  onPress: () => void;
  /** Begins to select entries. */
  onLongPress?: () => void;
  onEdit?: () => void;
  onClone?: () => void;
  onDelete?: () => void;
  isSelected?: boolean;
  /** A press selects the entry, and nothing else can be done with it. */
  selectionMode?: boolean;
}

/** A diary entry in a list. Each handler must stay the same, so that few rows are drawn anew. */
export const SwipeableDiaryEntryRow = memo(function SwipeableDiaryEntryRow(props: Props) {
  const { entry, isApart, isTablet, onPress, isSelected = false, selectionMode = false } = props;
  const { onLongPress, onEdit, onClone, onDelete } = selectionMode ? {} : props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const typeColor = getEntryTypeColor(entry.entry_type, colors);
  const label = entryName(t, entry);
  const isCheckIn = entry.entry_type === 'daily_check_in';
  const actions = [
    onEdit && { text: t('common.edit'), onPress: onEdit },
    onClone && { text: t('diary.cloneEntry'), onPress: onClone },
    onLongPress && { text: t('common.select'), onPress: onLongPress },
    onDelete && { text: t('common.delete'), style: 'destructive' as const, onPress: onDelete },
  ].filter((action) => !!action);
  const offer = () =>
    showDialog({
      title: label,
      buttons: [...actions, { text: t('common.cancel'), style: 'cancel' }],
    });
  const [edit, clone, remove] = [t('common.edit'), t('diary.cloneEntry'), t('common.delete')];
  const leftActions = [
    onEdit && createEditAction(colors, edit, onEdit, `${edit} ${label}`),
    onClone &&
      createCustomAction({
        key: 'clone',
        label: clone,
        accessibilityLabel: `${clone} ${label}`,
        backgroundColor: colors.info,
        textColor: colors.background,
        haptic: 'light',
        onPress: onClone,
      }),
  ].filter((action) => !!action);
  return (
    <View style={isApart && styles.apart}>
      <SwipeableCard
        dotsTop={isCheckIn ? 4 : 6}
        name={label}
        label={entryInWords(t, entry)}
        hint={actions.length > 0 ? t('diary.swipeHint') : undefined}
        onPress={onPress}
        onOffer={actions.length > 0 ? offer : undefined}
        onLongPress={onLongPress}
        leftActions={leftActions}
        rightActions={
          onDelete && [createDeleteAction(colors, remove, onDelete, `${remove} ${label}`)]
        }
        canSwipe={!selectionMode}
        isChecked={selectionMode ? isSelected : undefined}
        style={[
          styles.card,
          isCheckIn && styles.checkIn,
          isCheckIn && actions.length > 0 && styles.besideDots,
        ]}
      >
        {selectionMode && (
          <View style={[styles.box, isSelected && styles.boxChecked]}>
            {isSelected && <CheckIcon size={16} color={colors.textDark} />}
          </View>
        )}
        {isCheckIn ? (
          <CheckInCardBody entry={entry} typeColor={typeColor} />
        ) : (
          <>
            <View style={[styles.strip, { backgroundColor: typeColor }]} />
            <View style={styles.body}>
              <View style={styles.line}>
                <View style={styles.moment}>
                  <Text style={styles.date}>{formatDateShort(entry.entry_date)}</Text>
                  <Text style={styles.time}>{formatTimeOfDay(entry.entry_time)}</Text>
                </View>
                <View style={styles.visibility}>
                  <VisibilityIcon visibility={entry.visibility} color={colors.textSecondary} />
                </View>
                <EntryTypeBadge type={entry.entry_type} />
              </View>
              {entry.title ? (
                <Text numberOfLines={1} style={[styles.title, isTablet && styles.titleTablet]}>
                  {entry.title}
                </Text>
              ) : null}
              {entry.content ? (
                <Text numberOfLines={2} style={styles.content}>
                  {entry.content}
                </Text>
              ) : null}
              <EntryFigures entry={entry} />
            </View>
          </>
        )}
        {isSelected && <View style={styles.selected} />}
      </SwipeableCard>
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // As much as every card has below it.
    apart: { marginTop: spacing.sm },
    card: { minHeight: 64, paddingTop: 12 + 4, overflow: 'hidden' },
    checkIn: { minHeight: 52, paddingVertical: spacing.sm, paddingLeft: spacing.md },
    besideDots: { paddingRight: 12 + DOTS_ROOM },
    strip: { position: 'absolute', top: 0, right: 0, left: 0, height: 4 },
    body: { flex: 1, gap: 6 },
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: spacing.sm,
      paddingRight: DOTS_ROOM,
    },
    moment: { flexGrow: 1, flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    date: { ...typography.caption, fontWeight: typography.weights.bold, color: colors.text },
    time: { fontSize: 13, color: colors.textSecondary },
    visibility: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    title: { fontSize: 17, fontWeight: typography.weights.semibold, color: colors.text },
    titleTablet: { fontSize: 19 },
    content: { ...typography.caption, color: colors.textSecondary },
    box: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      borderWidth: 2,
      borderColor: colors.textSecondary,
      borderRadius: borderRadius.full,
    },
    boxChecked: { borderColor: colors.primary, backgroundColor: colors.primary },
    selected: {
      position: 'absolute',
      top: 0,
      right: 0,
      bottom: 0,
      left: 0,
      borderWidth: 2,
      borderColor: colors.textAccent,
      borderRadius: borderRadius.lg,
      backgroundColor: `${colors.primary}15`,
      pointerEvents: 'none',
    },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { accuracyText } from '@/features/shooting/accuracyText';
import { deleteSession } from '@/features/shooting/deleteSession';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import { confirm } from '@/shared/dialogs';
import { translateSessionType } from '@/shared/translate';
import { CheckMark } from '@/ui/components/CheckMark';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { EventSession } from './eventSessions';
import { TypeBadge } from './TypeBadge';

interface Props {
  item: EventSession;
  /** Undefined where nothing in the list can be ticked, null where only this one can't. */
  isSelected: boolean | null | undefined;
  canDelete: boolean;
  /** Some are ticked: what happens to one by a swipe waits. */
  isSelecting: boolean;
  onToggle: () => void;
  onPress: () => void;
}

export function EventSessionRow(props: Props) {
  const { item, isSelected, canDelete, isSelecting, onToggle, onPress } = props;
  const { id, athlete_id, type, session_date, session_time } = item.session;
  const { shots, hits } = item.figures;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athlete_id)[0]);
  const name = athlete ? athleteName(athlete) : t('common.dataNotFound');
  const accuracy = accuracyText(item.figures);
  const details = [
    translateSessionType(t, type),
    item.stance && t(`shooting.${item.stance}`),
    formatDateShort(session_date).replaceAll(' ', '\u00a0'),
    formatTimeOfDay(session_time),
  ].filter(Boolean);
  const label = [name, ...details].join(', ');
  const remove = t('common.delete');
  return (
    <View testID={`event-session-row-${id}`} style={styles.row}>
      {isSelected !== undefined &&
        (isSelected === null ? (
          <View style={styles.tick} />
        ) : (
          <Pressable
            role="checkbox"
            aria-checked={isSelected}
            aria-label={label}
            testID={`event-session-checkbox-${id}`}
            onPress={() => {
              haptics.light();
              onToggle();
            }}
            style={styles.tick}
          >
            <CheckMark isOn={isSelected} />
          </Pressable>
        ))}
      <SwipeableCard
        name={label}
        label={[
          label,
          t('shooting.missCount', { count: shots - hits }),
          t('shooting.shotCount', { count: shots }),
          shots > 0 && accuracy,
        ]
          .filter(Boolean)
          .join(', ')}
        onPress={onPress}
        onLongPress={typeof isSelected === 'boolean' ? onToggle : undefined}
        rightActions={
          canDelete
            ? [createDeleteAction(colors, remove, () => void askToDelete(), `${remove} ${label}`)]
            : undefined
        }
        canSwipe={!isSelecting}
        style={[styles.card, isSelected && styles.selected]}
      >
        <TypeBadge type={type} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text numberOfLines={2} style={styles.detail}>
            {details.join(' · ')}
          </Text>
        </View>
        <View style={styles.figures}>
          <Text style={styles.name}>{`${shots - hits}/${shots}`}</Text>
          <Text style={styles.detail}>{accuracy}</Text>
        </View>
      </SwipeableCard>
    </View>
  );

  async function askToDelete() {
    const isSure = await confirm({
      title: t('common.confirmDelete'),
      about: label,
      message: t('shooting.deleteConfirm'),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (isSure) await deleteSession(item.session);
  }
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row' },
    tick: {
      alignItems: 'flex-start',
      justifyContent: 'center',
      width: 44,
      marginBottom: spacing.sm,
    },
    // The border is always there, so that no word moves when the row is ticked.
    card: { borderWidth: 2, borderColor: colors.surface },
    selected: { borderColor: colors.primary, backgroundColor: colors.surfaceLight },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
    figures: { alignItems: 'flex-end' },
  }),
);

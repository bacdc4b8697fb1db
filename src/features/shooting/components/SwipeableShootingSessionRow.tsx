import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatRelativeDate, formatTimeOfDay } from '@/shared/dateFormat';
import { confirm } from '@/shared/dialogs';
import { translateSessionType } from '@/shared/translate';
import { CheckMark } from '@/ui/components/CheckMark';
import { Pressable } from '@/ui/components/Pressable';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { haptics } from '@/ui/haptics';
import { SwipeableRow } from '@/ui/swipe/SwipeableRow';
import { createDeleteAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { accuracyText } from '../accuracyText';
import type { ShootingSession } from '../model/shootingSession';
import type { Stance } from '../model/shot';
import { sessionName } from '../sessionName';
import { SessionTypeLabel } from './SessionTypeLabel';
import { StanceGlyph } from './StanceGlyph';

interface Props {
  session: ShootingSession;
  stats: {
    /** All shots, hits among them. */
    total: number;
    hits: number;
    stance?: Stance | null;
  };
  eventTitle?: string;
  isTablet?: boolean;
  /** Off where all sessions are of one day. */
  showDate?: boolean;
  canDelete?: boolean;
  selected?: boolean;
  /** A press picks the session, and nothing else can be done with it. */
  selectionMode?: boolean;
  onSelect?: (session: ShootingSession) => void;
  onPress: (session: ShootingSession) => void;
  /** Once the user has agreed. */
  onDelete: (session: ShootingSession) => void;
}

/** A shooting session in a list. */
export const SwipeableShootingSessionRow = memo(function SwipeableShootingSessionRow(props: Props) {
  const { session, stats, eventTitle, isTablet = false, showDate = true } = props;
  const { canDelete = true, onPress, onDelete } = props;
  const { selected = false, selectionMode = false, onSelect } = props;
  const { total, hits, stance } = stats;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const type = translateSessionType(t, session.type);
  const misses = t('shooting.missCount', { count: total - hits });
  const shots = t('shooting.shotCount', { count: total });
  const accuracy = accuracyText({ hits, shots: total });
  const time = formatTimeOfDay(session.session_time);
  const hasMark = session.is_dirty && !selectionMode;
  const day = showDate ? formatRelativeDate(session.session_date) : '';
  const name = sessionName(t, session);
  const askToDelete = async () => {
    const isSure = await confirm({
      title: t('common.confirmDelete'),
      about: name,
      message: t('shooting.deleteConfirm'),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (isSure) onDelete(session);
  };
  const remove = t('common.delete');
  return (
    <SwipeableRow
      rightActions={
        canDelete
          ? [createDeleteAction(colors, remove, () => void askToDelete(), `${remove} ${name}`)]
          : undefined
      }
      enabled={!selectionMode}
      style={styles.row}
    >
      <Pressable
        role={selectionMode ? 'checkbox' : 'button'}
        aria-checked={selectionMode ? selected : undefined}
        aria-label={[
          t('spoken.session', { type }),
          misses,
          shots,
          total > 0 && accuracy,
          stance && t(`shooting.${stance}`),
          day,
          time,
          eventTitle,
          session.notes,
        ]
          .filter(Boolean)
          .join(', ')}
        accessibilityHint={t(selectionMode ? 'spoken.tapToSelect' : 'spoken.viewOrDelete')}
        onPress={() => {
          haptics.light();
          if (selectionMode && onSelect) onSelect(session);
          else onPress(session);
        }}
        style={({ pressed }) => [
          styles.card,
          selected && styles.selected,
          pressed && styles.pressed,
        ]}
      >
        {selectionMode && <CheckMark isRound isOn={selected} />}
        <View style={styles.content}>
          <View style={styles.line}>
            <SessionTypeLabel type={session.type} />
            <Text style={[styles.time, hasMark && styles.besideMark]}>
              {`${day} ${time}`.trim()}
            </Text>
          </View>
          {eventTitle && (
            <Text numberOfLines={1} style={styles.event}>
              {eventTitle}
            </Text>
          )}
          <View style={styles.line}>
            <View style={styles.figures}>
              <Text style={styles.counts}>{`${misses} · ${shots}`}</Text>
              <StanceGlyph stance={stance} size={isTablet ? 20 : 16} />
            </View>
            <Text style={styles.accuracy}>{accuracy}</Text>
          </View>
          {session.notes && (
            <Text numberOfLines={2} style={styles.notes}>
              {session.notes}
            </Text>
          )}
        </View>
        {hasMark && (
          <View style={styles.mark}>
            <UnsavedMark size={isTablet ? 24 : 20} />
          </View>
        )}
      </Pressable>
    </SwipeableRow>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { marginBottom: spacing.sm },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 80,
      // Together with the border.
      padding: 10,
      borderWidth: 2,
      borderColor: colors.surface,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.textAccent, backgroundColor: colors.surfaceLight },
    content: { flex: 1, gap: 6 },
    pressed: { opacity: 0.7 },
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      columnGap: spacing.sm,
    },
    time: { fontSize: 13, color: colors.textSecondary },
    besideMark: { marginRight: 24 },
    event: { fontSize: 13, color: colors.textSecondary },
    figures: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
    counts: { flexShrink: 1, ...typography.caption, color: colors.text },
    accuracy: { ...typography.body, fontWeight: typography.weights.bold, color: colors.textAccent },
    notes: { fontSize: 13, color: colors.textSecondary },
    mark: { position: 'absolute', top: 6, right: 6 },
  }),
);

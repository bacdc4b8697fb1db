import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconCirclePlus from '@tabler/icons-react-native/IconCirclePlus';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { MiniTarget } from '@/features/shooting/components/MiniTarget';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { countAttachableShots } from '../model/sessionShots';

interface Props {
  session: ShootingSession;
  isOfOtherDay: boolean;
  isSelected: boolean;
  /** Others are counted. */
  maxTargets: number;
  onPress: () => void;
}

/** Looks for the shots of its session alone: a squad has tens of thousands. */
export function AttachableSession(props: Props) {
  const { session, isOfOtherDay, isSelected, maxTargets, onPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const rows = useStore((state) => rowsBy(state.shots, 'shooting_session_id', session.id));
  const { targets, total, hits } = useMemo(() => {
    const shots = rows.filter((shot) => !shot.deleted_at);
    const numbers = [...new Set(shots.map((shot) => shot.target_number))].sort((a, b) => a - b);
    return {
      ...countAttachableShots(session, shots),
      targets: numbers.map((number) => ({
        number,
        shots: shots.filter((shot) => shot.target_number === number),
      })),
    };
  }, [session, rows]);

  const type = t(`shooting.types.${session.type}`, { defaultValue: session.type });
  const when = [
    isOfOtherDay && formatDateShort(session.session_date),
    formatTimeOfDay(session.session_time),
  ];
  const stance = session.stance && t(`shooting.stances.${session.stance}`, { defaultValue: '' });
  const heading = [type, ...when].filter(Boolean).join(' ');
  const result = [`${hits}/${total}`, stance].filter(Boolean).join(' ');
  const Mark = isSelected ? IconCircleCheck : IconCirclePlus;
  return (
    <Pressable
      role="checkbox"
      aria-checked={isSelected}
      aria-label={`${heading}, ${result}`}
      onPress={onPress}
      testID={`diary-session-option-${session.id}`}
      style={[styles.card, isSelected && styles.selected]}
    >
      <View style={styles.line}>
        <View style={styles.words}>
          <Text style={styles.heading}>{heading}</Text>
          <Text style={styles.result}>{result}</Text>
        </View>
        <Mark size={20} color={isSelected ? colors.textAccent : colors.textSecondary} />
      </View>
      <View style={styles.line}>
        {targets.slice(0, maxTargets).map(({ number, shots }) => (
          <View key={number} style={styles.target}>
            <MiniTarget shots={shots} size={32} />
            {targets.length > 1 && <Text style={styles.number}>{number}</Text>}
          </View>
        ))}
        {targets.length > maxTargets && (
          <Text style={styles.heading}>{`+${targets.length - maxTargets}`}</Text>
        )}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.xs,
      minWidth: 150,
      padding: spacing.sm,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    words: { flex: 1 },
    target: { alignItems: 'center' },
    number: { ...typography.badge, color: colors.textSecondary },
    heading: { ...typography.caption, color: colors.text },
    result: {
      ...typography.caption,
      fontWeight: typography.weights.bold,
      color: colors.textAccent,
    },
  }),
);

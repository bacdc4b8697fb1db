import IconCirclePlus from '@tabler/icons-react-native/IconCirclePlus';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { SessionTypeLabel } from '@/features/shooting/components/SessionTypeLabel';
import { formatRelativeDate } from '@/shared/dateFormat';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { accuracyText } from '../../accuracyText';
import { MiniTarget } from '../../components/MiniTarget';
import { stanceOfSession, stanceSessionTotals } from '../../model/sessionStance';
import type { Shooting } from '../../model/stats/athleteStats';

interface Props {
  visible: boolean;
  /** Newest first. */
  sessions: readonly Shooting[];
  onClose: () => void;
  onPick: (id: string) => void;
}

/** Offers an athlete's other sessions for the comparison. */
export function SessionPicker({ visible, sessions, onClose, onPick }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('shooting.addMoreShootings')}
      icon={<IconCirclePlus color={colors.textAccent} />}
    >
      <Offered sessions={sessions} onPick={onPick} />
    </FormModal>
  );
}

function Offered({ sessions, onPick }: Pick<Props, 'sessions' | 'onPick'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const drawn = useGrowingPart(sessions);
  if (sessions.length === 0) {
    return <Text style={styles.detail}>{t('shooting.noMoreShootings')}</Text>;
  }
  return (
    <View style={styles.list}>
      {drawn.map((item) => (
        <OfferedSession key={item.session.id} item={item} onPick={onPick} />
      ))}
    </View>
  );
}

interface OfferedProps {
  item: Shooting;
  onPick: (id: string) => void;
}

const OfferedSession = memo(function OfferedSession({ item, onPick }: OfferedProps) {
  const { session, shots } = item;
  const { t } = useTranslation();
  const styles = useStyles();
  const event = useStore((state) => rowsBy(state.events, 'id', session.event_id)[0]);
  const totals = stanceSessionTotals(session, shots, 'both');
  return (
    <Pressable
      role="button"
      onPress={() => {
        haptics.light();
        onPick(session.id);
      }}
      style={styles.row}
    >
      <MiniTarget shots={shots} size={50} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <SessionTypeLabel type={session.type} />
          <Text style={styles.detail}>{t(`shooting.${stanceOfSession(session, shots)}`)}</Text>
        </View>
        <Text style={styles.date}>{formatRelativeDate(session.session_date)}</Text>
        {event && (
          <Text numberOfLines={1} style={styles.detail}>
            {event.name}
          </Text>
        )}
      </View>
      <View style={styles.figures}>
        <Text style={styles.accuracy}>{accuracyText(totals)}</Text>
        <Text style={styles.detail}>{`${totals.misses}/${totals.shots}`}</Text>
      </View>
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { gap: spacing.sm },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: 2 },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    detail: { ...typography.caption, color: colors.textSecondary },
    date: { ...typography.caption, color: colors.text },
    figures: { alignItems: 'flex-end' },
    accuracy: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
  }),
);

/*
 * Draws a card with one pressable row for each flagged athlete and label, a reassuring line when
 * there is none, and a closing line for those who are only counted. The rows keep the order in
 * which they were handed over; nothing is sorted here. A press gives the athlete's id back to the
 * parent, which decides where it leads.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { AttentionRow } from '../components/AttentionRow';
import type { CoachBoardAttention } from '../model/readinessBoard';
import { SignalPill } from './SignalPill';
import { reasonText } from './signals';

interface Props {
  attention: readonly CoachBoardAttention[];
  /** So many more went quiet. */
  unlisted: number;
  onPress: (athleteId: string) => void;
}

/** Who needs their coach, and why. */
export function AttentionList({ attention, unlisted, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The rows are drawn from the part that the hook returns, but the test for an empty list reads
  // the whole of attention, so a part that is still short can't bring up the reassuring line.
  const shown = useGrowingPart(attention);
  // The key joins the id and the label code, so an athlete may be listed under two labels without
  // a clash of keys. Only severity 0 is drawn as critical.
  return (
    <Card>
      <View style={styles.header}>
        <WarningIcon size={22} color={colors.warning} />
        <Text role="heading" aria-level={2} style={styles.title}>
          {t('coachBoard.needsAttention')}
        </Text>
      </View>
      {shown.map((athlete) => (
        <AttentionRow
          key={`${athlete.athlete_id} ${athlete.label_code}`}
          name={athlete.name}
          message={reasonText(athlete, t)}
          isCritical={athlete.severity === 0}
          onPress={() => onPress(athlete.athlete_id)}
        >
          <SignalPill signal={athlete} />
        </AttentionRow>
      ))}
      {attention.length === 0 && <Text style={styles.detail}>{t('coachBoard.allGood')}</Text>}
      {unlisted > 0 && (
        <Text style={styles.detail}>{t('coachBoard.andMore', { count: unlisted })}</Text>
      )}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.h3, flexShrink: 1, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);

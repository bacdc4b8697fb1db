import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import type { CoachBoardRow } from './readinessBoard';
import { SignalPill } from './SignalPill';
import { recencyText } from './signals';

/** How an athlete of a list is today. Without a signal it is a free line, so that none that comes moves the rows. */
export function SignalLine({ signal }: { signal: CoachBoardRow | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!signal) return <Text style={styles.line}>{'\u00a0'}</Text>;
  const { accuracy_30d: accuracy, days_since_session: days } = signal;
  const details = [
    accuracy !== null && t('coachBoard.accuracyShort', { value: accuracy }),
    recencyText(days, t),
  ].filter(Boolean);
  return (
    <Text numberOfLines={1} style={styles.line}>
      <SignalPill signal={signal} style={styles.pill} />
      {details.length > 0 && `\u2002${details.join(' · ')}`}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { fontSize: 13, color: colors.textSecondary },
    pill: { fontSize: 13 },
  }),
);

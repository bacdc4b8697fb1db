import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import type { CoachBoardRow } from '../model/readinessBoard';
import { SignalPill } from './SignalPill';
import { signalDetails } from './signals';

/**
 * How an athlete of a list is today; two lines where the cards are narrow. Without a signal they are free, so
 * that none that comes moves the rows.
 */
export function SignalLine({ signal }: { signal: CoachBoardRow | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isNarrow = useResponsive().columns > 2;
  if (!signal) return <Text style={styles.line}>{isNarrow ? '\u00a0\n\u00a0' : '\u00a0'}</Text>;
  return (
    <Text numberOfLines={isNarrow ? 2 : 1} style={styles.line}>
      <SignalPill signal={signal} style={styles.pill} />
      {isNarrow ? '\n' : '\u2002'}
      {signalDetails(signal, t).join(' · ') || '\u00a0'}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { fontSize: 13, color: colors.textSecondary },
    pill: { fontSize: 13 },
  }),
);

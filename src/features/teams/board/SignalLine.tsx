import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import type { CoachBoardRow } from '../model/readinessBoard';
import { SignalPill } from './SignalPill';
import { signalDetails } from './signals';

/**
 * How an athlete of a list is today; a line for each fact where the cards are narrow. Without a signal they are
 * free, so that none that comes moves the rows.
 */
export function SignalLine({ signal }: { signal: CoachBoardRow | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isNarrow = useResponsive().columns > 2;
  const details = signal ? signalDetails(signal, t) : [];
  return (
    <Text numberOfLines={isNarrow ? 3 : 1} style={styles.line}>
      {signal ? <SignalPill signal={signal} style={styles.pill} /> : '\u00a0'}
      {isNarrow
        ? `\n${details[0] ?? '\u00a0'}\n${details[1] ?? '\u00a0'}`
        : `\u2002${details.join(' · ')}`}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { fontSize: 13, color: colors.textSecondary },
    pill: { fontSize: 13 },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import type { CoachBoardRow } from '../model/readinessBoard';
import { SignalPill } from './SignalPill';
import { signalDetails } from './signals';

/**
 * How an athlete of a list is today, on so many lines that no card cuts it. Without a signal they are free, so that
 * none that comes moves the rows.
 */
export function SignalLine({ signal }: { signal: CoachBoardRow | null }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { columns, isTablet } = useResponsive();
  const details = signal ? signalDetails(signal, t) : [];
  const [accuracy = '\u00a0', recency = '\u00a0'] = details;
  const texts = isTablet
    ? columns > 2
      ? `\n${accuracy}\n${recency}`
      : `\u2002${details.join(' · ')}`
    : `\u2002${accuracy}\n${recency}`;
  return (
    <Text numberOfLines={texts.split('\n').length} style={styles.line}>
      {signal ? <SignalPill signal={signal} style={styles.pill} /> : '\u00a0'}
      {texts}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { fontSize: 13, color: colors.textSecondary },
    pill: { fontSize: 13 },
  }),
);

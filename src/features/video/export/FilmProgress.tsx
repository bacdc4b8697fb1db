import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { WrittenFilm } from './useFilm';

/** How far a film is, and how it ended. */
export function FilmProgress({ written }: { written: WrittenFilm }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { making, progress, notice } = written;
  const percent = Math.round(progress * 100);
  // It comes and goes above buttons.
  useCoverLastPress(`${Boolean(making)} ${notice}`);
  return (
    <View>
      {making && (
        <View
          accessible
          role="progressbar"
          aria-label={t('videoAnalyzer.exporting')}
          aria-valuenow={percent}
          style={styles.row}
        >
          <ActivityIndicator color={colors.textAccent} />
          <Text style={styles.text}>
            {t('videoAnalyzer.exporting')}
            {progress > 0 && ` ${formatPercent(percent)}`}
          </Text>
        </View>
      )}
      <View {...spokenStatus}>
        {notice && (
          <Text style={[styles.text, notice.isFailure && styles.failure]}>{notice.text}</Text>
        )}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    text: { ...typography.body, color: colors.text },
    failure: { color: colors.textError },
  }),
);

import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { StatsCard } from '@/ui/components/StatsCard';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { LeaderRow } from '../components/LeaderRow';
import { accuracyTone, toneColors } from '../model/displayTone';
import type { TeamAnalyticsDetail } from '../model/teamReports';
import { AccuracyFigure } from './AccuracyFigure';
import { PERIOD_LABEL_KEYS, workText } from './teamAnalytics';

interface Props {
  report: TeamAnalyticsDetail;
  onAthletePress: (athleteId: string) => void;
}

/** Who hits best. */
export function TeamLeadersCard({ report, onAthletePress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { leaderboard, period } = report;
  const shown = useGrowingPart(leaderboard);
  return (
    <StatsCard title={`${t('teamAnalytics.leaderboard')} · ${t(PERIOD_LABEL_KEYS[period])}`}>
      {shown.map(({ id, rank, name, sessions, shots, accuracy, trend }) => (
        <LeaderRow
          key={id}
          rank={rank}
          name={name}
          detail={workText(sessions, shots, t)}
          onPress={() => onAthletePress(id)}
        >
          <AccuracyFigure
            text={formatPercent(accuracy)}
            color={colors[toneColors[accuracyTone(accuracy)]]}
            trend={trend}
          />
        </LeaderRow>
      ))}
      {leaderboard.length === 0 && (
        <Text style={styles.note}>{t('teamAnalytics.noShootingPeriod')}</Text>
      )}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ note: { ...typography.caption, color: colors.textSecondary } }),
);

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { PeriodSwitch } from '@/ui/calendar/PeriodSwitch';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { MoreLink } from '../components/MoreLink';
import { complianceText, complianceTone, toneColors } from '../model/displayTone';
import type { TeamComplianceWeek } from '../model/teamReports';
import { ComplianceHeatmap } from './ComplianceHeatmap';
import { toComplianceHeatmapData } from './teamAnalytics';

interface Props {
  compliance: TeamComplianceWeek | null;
  /** Null is the current week. */
  onWeekChange: (week: string | null) => void;
  onAthletePress: (athleteId: string) => void;
}

/** How the team kept to its plans, week by week. */
export function TeamComplianceCard({ compliance, onWeekChange, onAthletePress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const rows = useMemo(() => toComplianceHeatmapData(compliance), [compliance]);
  const isCurrentWeek = compliance?.is_current_week ?? true;
  const average = compliance?.team_average;
  return (
    <StatsCard
      title={t('teamAnalytics.planCompliance')}
      trailing={
        <MoreLink
          text={t('teamAnalytics.viewRosterCompliance')}
          onPress={() => navigation.navigate('TeamCompliance')}
        />
      }
    >
      <PeriodSwitch
        period="week"
        title={compliance?.week_label ?? ''}
        subtitle={isCurrentWeek ? undefined : t('common.tapForCurrent')}
        isLast={isCurrentWeek}
        onMove={(by) =>
          compliance && onWeekChange(by < 0 ? compliance.prev_week : compliance.next_week)
        }
        onToday={isCurrentWeek ? undefined : () => onWeekChange(null)}
      />
      <View style={styles.average}>
        <Text style={styles.label}>{t('teamAnalytics.teamAverage')}</Text>
        <Text style={[styles.percent, { color: colors[toneColors[complianceTone(average)]] }]}>
          {complianceText(average)}
        </Text>
      </View>
      {rows.length > 0 ? (
        <ComplianceHeatmap data={rows} onAthletePress={onAthletePress} />
      ) : (
        <Text style={styles.label}>{t('teamAnalytics.noPlansThisWeek')}</Text>
      )}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    average: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    label: { ...typography.caption, color: colors.textSecondary },
    percent: { ...typography.h3, fontVariant: ['tabular-nums'] },
  }),
);

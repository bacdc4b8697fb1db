import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { TeamAnalyticsDetail } from '../model/teamReports';

/** Which team it is, and how many of its athletes the report is about. */
export function TeamTitle({ report }: { report: TeamAnalyticsDetail }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { team, overview, hidden_count: hidden } = report;
  const texts = [
    team.name,
    t('teamAnalytics.athleteCount', { count: overview.athletes }),
    hidden > 0 && t('teamAnalytics.hiddenRestricted', { count: hidden }),
  ];
  return (
    <View style={styles.row}>
      <View style={[styles.dot, { backgroundColor: team.color || colors.primary }]} />
      <Text style={styles.text}>{texts.filter(Boolean).join(' · ')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    dot: { width: 12, height: 12, borderRadius: borderRadius.full },
    text: { flex: 1, ...typography.body, color: colors.textSecondary },
  }),
);

import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { StatsCard } from '@/ui/components/StatsCard';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { accuracyTone, complianceTone, type DisplayTone, toneColors } from '../model/displayTone';
import {
  knownReadiness,
  READINESS_LABEL_KEYS,
  READINESS_SHAPES,
  readinessTones,
} from '../model/readinessHeatmap';
import type { SquadRow, TeamAnalyticsDetail } from '../model/teamReports';
import { PERIOD_LABEL_KEYS, trendArrow } from './teamAnalytics';

interface Props {
  report: TeamAnalyticsDetail;
  onAthletePress: (athleteId: string) => void;
}

/** Every athlete of the team in a few figures. */
export function SquadCard({ report, onAthletePress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const shown = useGrowingPart(report.rows);
  return (
    <StatsCard title={`${t('teamAnalytics.squad')} · ${t(PERIOD_LABEL_KEYS[report.period])}`}>
      <View>
        {shown.map((row) => (
          <AthleteFigures key={row.id} row={row} onPress={onAthletePress} />
        ))}
      </View>
      <Text style={styles.footnote}>{t('teamAnalytics.consentFootnote')}</Text>
    </StatsCard>
  );
}

interface RowProps {
  row: SquadRow;
  onPress: (athleteId: string) => void;
}

const AthleteFigures = memo(function AthleteFigures({ row, onPress }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { accuracy, compliance, load } = row;
  const figures: { label: string; value: string; tone?: DisplayTone }[] = [
    {
      label: t('teamAnalytics.accuracy'),
      value: accuracy === null ? '—' : `${formatPercent(accuracy)} ${trendArrow(row.trend)}`,
      tone: accuracyTone(accuracy),
    },
    { label: t('teamAnalytics.sessions'), value: String(row.sessions) },
    { label: t('teamAnalytics.load'), value: load > 0 ? `${formatNumber(load)} TSS` : '—' },
    {
      label: t('teamAnalytics.compliance'),
      value: compliance === null ? '—' : formatPercent(compliance),
      tone: complianceTone(compliance),
    },
  ];
  return (
    <Pressable
      role="button"
      onPress={() => onPress(row.id)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.head}>
        <Text numberOfLines={2} style={styles.name}>
          {row.name}
        </Text>
        {row.readiness && <Readiness state={knownReadiness(row.readiness)} />}
      </View>
      <View style={styles.figures}>
        {figures.map((figure) => (
          <Figure key={figure.label} {...figure} />
        ))}
      </View>
    </Pressable>
  );
});

function Readiness({ state }: { state: ReturnType<typeof knownReadiness> }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Text style={[styles.readiness, { color: colors[toneColors[readinessTones[state]]] }]}>
      {`${READINESS_SHAPES[state]} ${t(READINESS_LABEL_KEYS[state])}`.trim()}
    </Text>
  );
}

function Figure({ label, value, tone }: { label: string; value: string; tone?: DisplayTone }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Text style={[styles.figure, tone && { color: colors[toneColors[tone]] }]}>
      {t('common.labelled', { label, value })}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      gap: spacing.xs,
      minHeight: 56,
      paddingVertical: 10,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    pressed: { opacity: 0.7 },
    head: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.medium,
      color: colors.text,
    },
    readiness: { ...typography.caption, fontWeight: typography.weights.semibold },
    figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md, rowGap: 2 },
    figure: { fontSize: 13, fontVariant: ['tabular-nums'], color: colors.textSecondary },
    footnote: { ...typography.small, color: colors.textSecondary },
  }),
);

import { memo, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { formatDate } from '@/shared/dateFormat';
import { translateSessionType } from '@/shared/translate';
import { MoreToggle } from '@/ui/components/MoreToggle';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import {
  buildCorrectionHistory,
  type CorrectionHistoryRow,
  formatClicks,
} from '../../model/stats/correctionHistory';
import { describeWeather } from '../../model/weather';
import { CardBody, Note } from './CardBody';

const FIRST_SHOWN = 5;

/** How an athlete's sight was turned, newest first. */
export function CorrectionHistoryCard({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const [isExpanded, setIsExpanded] = useState(false);
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId));
  const equipment = useSeenState((state) => state.equipment);
  const rows = useMemo(
    () => buildCorrectionHistory(sessions, equipment).reverse(),
    [sessions, equipment],
  );
  if (rows.length === 0) return <Note>{t('stats.noCorrectionsData')}</Note>;
  const older = rows.length - FIRST_SHOWN;
  return (
    <CardBody>
      <Note>{t('stats.correctionHistorySubtitle')}</Note>
      <View>
        {rows.slice(0, FIRST_SHOWN).map(drawCorrection)}
        {isExpanded && <Older rows={rows} />}
      </View>
      <MoreToggle count={older} isExpanded={isExpanded} onChange={setIsExpanded} />
    </CardBody>
  );
}

/** Hundreds, of which those in sight come first. */
function Older({ rows }: { rows: CorrectionHistoryRow[] }) {
  const older = useMemo(() => rows.slice(FIRST_SHOWN), [rows]);
  return useGrowingPart(older).map(drawCorrection);
}

const drawCorrection = (row: CorrectionHistoryRow) => <Correction key={row.sessionId} {...row} />;

const Correction = memo(function Correction({
  date,
  type,
  stance,
  h,
  v,
  wind,
  weather,
  rifle,
}: CorrectionHistoryRow) {
  const { t } = useTranslation();
  const styles = useStyles();
  const details = [
    translateSessionType(t, type),
    stance && t(`shooting.stances.${stance}`),
    rifle,
    wind !== null && `${t('shooting.wind')} ${formatClicks(wind)}`,
    describeWeather(weather, (known) => t(`weather.${known}`)),
  ];
  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <Text style={styles.date}>{formatDate(date)}</Text>
        <Text style={styles.clicks}>
          {`H ${formatClicks(h)} · V ${formatClicks(v)} ${t('stats.clicks')}`}
        </Text>
      </View>
      <Text numberOfLines={1} style={styles.details}>
        {details.filter(Boolean).join(' · ')}
      </Text>
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      gap: 2,
      paddingVertical: spacing.sm,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.surfaceLight,
    },
    line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: 2 },
    date: { ...typography.caption, color: colors.text },
    clicks: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    details: { fontSize: 12, color: colors.textSecondary },
  }),
);

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { deriveThresholdWithSource } from '@/features/trainingload/model/thresholdHeartRate';
import { apiClient } from '@/server/apiClient';
import type { AthletesRoutes } from '@/shared/routes';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { Pressable } from '@/ui/components/Pressable';
import { RowButton } from '@/ui/components/RowButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { StatsChip, StatsChips } from '@/ui/components/StatsChip';
import { useServerReport } from '@/ui/hooks/useServerReport';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { InfoIcon } from '@/ui/icons/statusIcons';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { useCyclePhases } from '../useCyclePhases';
import { ForecastPanel } from './ForecastPanel';
import { LOAD_COLORS } from './formStatus';
import { LoadPlot } from './LoadPlot';
import { LoadStatus } from './LoadStatus';
import { PMCInfoModal } from './PMCInfoModal';
import { useLoadOutlook } from './useLoadOutlook';

/** Days, and how their chips call them. */
const spans = { 30: '30d', 60: '60d', 90: '90d', 180: '6m' };

/** Fitness, fatigue and form day by day. Nothing for those whom the athlete's load isn't shared with. */
export function PMCChart({ athleteId }: { athleteId: string }) {
  const { t, i18n } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit } = useAthletePermissions(athleteId);
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const [days, setDays] = useState(90);
  const [isExplained, setIsExplained] = useState(false);
  const { data, error, isLoading } = useServerReport({
    key: [athleteId, days, i18n.language].join(),
    ask: () => apiClient.getDiaryPMC(athleteId, days),
    logText: '[PMCChart] Failed to fetch PMC data:',
  });
  const { forecast, plan } = useLoadOutlook(athleteId);
  const [showPhases, setShowPhases] = useState(false);
  const series = data?.data ?? [];
  const phases = useCyclePhases(athleteId, series[0]?.date, series.at(-1)?.date);
  const title = t('diary.stats.pmc.title');

  if (isLoading) {
    return (
      <StatsCard title={title}>
        <ActivityIndicator size="large" color={colors.textAccent} style={styles.waiting} />
      </StatsCard>
    );
  }
  if (error && !data) {
    const isWithoutConsent = error.error_code === 'CONSENT_REQUIRED';
    if (error.status === 403 && !isWithoutConsent) return null;
    return (
      <StatsCard title={title}>
        <Text {...spokenAlert} style={styles.error}>
          {t(`diary.stats.pmc.${isWithoutConsent ? 'consentRequired' : 'loadError'}`)}
        </Text>
      </StatsCard>
    );
  }

  const thresholdSource = deriveThresholdWithSource(athlete).source;
  const thresholdText = t(`diary.stats.pmc.threshold.${thresholdSource ?? 'none'}`);
  const projection = (plan.isOn && plan.data?.projection) || [];
  const isTooNew = forecast.isOn && forecast.data?.forecast.length === 0;
  const planName = plan.data?.plan?.name;
  const plannedText = planName
    ? t('diary.stats.pmc.plannedFromPlan', { plan: planName })
    : t('diary.stats.pmc.planned');
  return (
    <StatsCard
      title={title}
      trailing={
        <Pressable
          role="button"
          aria-label={t('common.info')}
          onPress={() => setIsExplained(true)}
          style={styles.info}
        >
          <InfoIcon size={22} color={colors.textSecondary} />
        </Pressable>
      }
    >
      <View style={styles.choices}>
        <StatsChips>
          {Object.entries(spans).map(([span, text]) => (
            <StatsChip
              key={span}
              text={text}
              isOn={days === Number(span)}
              onPress={() => setDays(Number(span))}
            />
          ))}
        </StatsChips>
        <StatsChips>
          <StatsChip text={t('diary.stats.pmc.forecast')} {...forecast.chip} />
          <StatsChip text={t('diary.stats.pmc.planned')} {...plan.chip} />
        </StatsChips>
      </View>
      {data && <LoadStatus current={data.current} formFrom={data.form_from} />}
      {forecast.isOn && forecast.data && (
        <ForecastPanel athleteId={athleteId} outlook={forecast.data} />
      )}
      {series.length > 0 ? (
        <View style={styles.chart}>
          <ChartLegend
            items={[
              { color: LOAD_COLORS.ctl, text: t('diary.stats.pmc.fitness') },
              { color: LOAD_COLORS.atl, text: t('diary.stats.pmc.fatigue') },
              ...(data?.form_from
                ? []
                : [{ color: LOAD_COLORS.tsb, text: t('diary.stats.pmc.form') }]),
              ...(projection.length > 0
                ? [{ color: `${colors.textSecondary}80`, text: plannedText }]
                : []),
            ]}
          >
            {phases.length > 0 && (
              <StatsChip
                text={t('cycle.chartOverlay.phaseColors')}
                isOn={showPhases}
                onPress={() => setShowPhases(!showPhases)}
              />
            )}
          </ChartLegend>
          <LoadPlot
            series={series}
            projection={projection}
            phases={showPhases ? phases : []}
            hasForm={!data?.form_from}
          />
        </View>
      ) : (
        <View style={styles.empty}>
          <ChartIcon size={48} color={colors.textSecondary} />
          <Text style={styles.note}>{t('diary.stats.pmc.noData')}</Text>
        </View>
      )}
      {isTooNew && <Text style={styles.note}>{t('diary.stats.pmc.plannedNeedsHistory')}</Text>}
      {plan.isOn && !plan.isLoading && projection.length === 0 && !isTooNew && (
        <Text style={styles.note}>
          {plan.data?.reason === 'not_enough_history'
            ? t('diary.stats.pmc.plannedNeedsHistory')
            : t('diary.stats.pmc.plannedNoPlan')}
        </Text>
      )}
      <View>
        <Text style={styles.small}>{t('diary.stats.pmc.explanation')}</Text>
        {!canEdit && <Text style={styles.small}>{thresholdText}</Text>}
      </View>
      {canEdit && (
        <RowButton
          text={t('hrZones.title')}
          detail={thresholdText}
          onPress={() => navigation.navigate('HRZoneSettings', { athleteId })}
        />
      )}
      <PMCInfoModal
        visible={isExplained}
        thresholdSource={thresholdSource}
        onClose={() => setIsExplained(false)}
      />
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // About as high as the chart, so that what is below hardly moves.
    waiting: { minHeight: 480 },
    error: { ...typography.caption, textAlign: 'center', color: colors.textError },
    info: { margin: -11, padding: 11 },
    choices: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'space-between',
      columnGap: spacing.md,
      rowGap: spacing.sm,
    },
    chart: { gap: spacing.sm },
    empty: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.lg },
    note: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    small: { fontSize: 12, lineHeight: 18, textAlign: 'center', color: colors.textSecondary },
  }),
);

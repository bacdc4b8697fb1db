import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { accuracyText } from '@/features/shooting/accuracyText';
import { ShotHeatmap } from '@/features/shooting/components/ShotHeatmap';
import { SHOOTING_TYPES, shootingTypeColor } from '@/features/shooting/components/TypeChips';
import { effectiveStance } from '@/features/shooting/model/targetGeometry';
import { AccuracyBar } from '@/ui/charts/AccuracyBar';
import { EmptyState } from '@/ui/components/EmptyState';
import { FilterChips } from '@/ui/components/FilterChips';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { PlainFigures } from '../detail/PlainFigures';
import { AnalysisCard } from './AnalysisCard';
import { type ShotSession, sumOf } from './athleteShooting';
import { SessionTrend } from './SessionTrend';
import { analyseShooting, percentOf } from './shootingAnalysis';

interface Props {
  sessions: readonly ShotSession[];
  /** Those of the chosen type. */
  listed: readonly ShotSession[];
  /** The distribution shows only this shot of every target. */
  shotNumber: number | null;
  onShotNumberChange: (shotNumber: number | null) => void;
}

/** What an athlete's shots at an event say together. */
export function EventAthleteAnalyses({ sessions, listed, ...distribution }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet, isLandscape } = useResponsive();
  const analysis = useMemo(() => analyseShooting(listed), [listed]);
  const types = SHOOTING_TYPES.map((type) => ({
    type,
    of: sessions.filter(({ session }) => session.type === type),
  })).filter(({ of }) => of.length > 0);
  const { prone, standing, positions } = analysis;
  return (
    <View style={styles.column}>
      <View style={[styles.types, isTablet && isLandscape && styles.beside]}>
        {types.map(({ type, of }) => {
          const { hits, shots } = sumOf(of);
          return (
            <View key={type} style={isTablet && isLandscape && styles.fill}>
              <AnalysisCard
                title={t(`shooting.types.${type}`)}
                mark={shootingTypeColor(type, colors)}
              >
                <PlainFigures
                  figures={[
                    [t('shooting.shootings', { count: of.length }), of.length],
                    [t('shooting.misses'), `${shots - hits}/${shots}`],
                    [t('events.accuracy'), accuracyText({ hits, shots })],
                  ]}
                />
              </AnalysisCard>
            </View>
          );
        })}
      </View>
      {listed.length === 0 ? (
        <EmptyState title={t('stats.noDataYet')} />
      ) : (
        <>
          <AnalysisCard title={`${t('shooting.prone')} vs ${t('shooting.standing')}`}>
            <AccuracyBar
              label={t('shooting.prone')}
              percent={percentOf(prone)}
              decimals={1}
              color={colors.success}
            />
            <AccuracyBar
              label={t('shooting.standing')}
              percent={percentOf(standing)}
              decimals={1}
              color={colors.primary}
            />
          </AnalysisCard>
          <ShotDistribution sessions={listed} {...distribution} />
          {positions.some(({ shots }) => shots > 0) && (
            <AnalysisCard title={t('stats.shotAnalysis')}>
              {positions.map((tally, index) => {
                const percent = percentOf(tally);
                const reached = percent ?? 0;
                const level = reached >= 80 ? 'success' : reached >= 60 ? 'warning' : 'error';
                return (
                  <AccuracyBar
                    key={shotTexts[index]}
                    label={t(shotTexts[index]!)}
                    percent={percent}
                    detail={`${tally.shots - tally.hits}/${tally.shots}`}
                    color={colors[level]}
                  />
                );
              })}
            </AnalysisCard>
          )}
          <SessionTrend analysis={analysis} />
        </>
      )}
    </View>
  );
}

const shotTexts = [
  'stats.shot1',
  'stats.shot2',
  'stats.shot3',
  'stats.shot4',
  'stats.shot5',
] as const;

const numbers = [1, 2, 3, 4, 5];

function ShotDistribution({ sessions, shotNumber, onShotNumberChange }: Omit<Props, 'listed'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const all = useMemo(
    () =>
      sessions.flatMap(({ stance, shots }) =>
        shots.map((shot) => ({ ...shot, stance: effectiveStance(shot.stance, stance) })),
      ),
    [sessions],
  );
  // Beside an empty one the other map would be small.
  const stances = (['prone', 'standing'] as const).filter((stance) =>
    all.some((shot) => shot.stance === stance),
  );
  const shots = useMemo(
    () => (shotNumber ? all.filter((shot) => shot.shot_number === shotNumber) : all),
    [all, shotNumber],
  );
  if (all.length === 0) return null;
  return (
    <AnalysisCard title={t('stats.shotDistribution')}>
      <FilterChips
        allowDeselect={false}
        options={[
          { key: null, label: t('common.all') },
          ...numbers.map((key) => ({ key: String(key), label: String(key) })),
        ]}
        selectedKey={shotNumber === null ? null : String(shotNumber)}
        onSelect={(key) => onShotNumberChange(key ? Number(key) : null)}
      />
      <View style={styles.maps}>
        {stances.map((stance) => (
          <View key={stance} style={styles.map}>
            <Text style={styles.label}>{t(`shooting.${stance}`)}</Text>
            <ShotHeatmap shots={shots} stance={stance} size={isTablet ? 200 : 140} />
          </View>
        ))}
      </View>
    </AnalysisCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    types: { gap: spacing.md },
    beside: { flexDirection: 'row' },
    fill: { flex: 1 },
    maps: { flexDirection: 'row', justifyContent: 'space-evenly' },
    map: { flex: 1, alignItems: 'center', gap: spacing.sm },
    label: { ...typography.caption, color: colors.textSecondary },
  }),
);

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { shootingTypeColor } from '@/features/shooting/components/TypeChips';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { formatDateShort } from '@/shared/dateFormat';
import { formatPercent } from '@/shared/formatNumber';
import type { ScreenRoutes } from '@/shared/routes';
import { translateSessionType } from '@/shared/translate';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { AnalysisCard } from './AnalysisCard';
import type { ShootingAnalysis } from './shootingAnalysis';

/** How one shooting followed the other; each leads to its targets. */
export function SessionTrend({ analysis: { trend, best, worst } }: { analysis: ShootingAnalysis }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const open = ({ id, athlete_id, event_id }: ShootingSession) =>
    navigation.navigate('ShootingSession', {
      sessionId: id,
      athleteId: athlete_id,
      eventId: event_id ?? undefined,
    });
  const extremes = [
    { title: t('stats.bestSession'), result: best, color: colors.textSuccess },
    {
      title: t('stats.worstSession'),
      result: worst?.session.id === best?.session.id ? undefined : worst,
      color: colors.textError,
    },
  ];
  return (
    <>
      {trend.length > 1 && (
        <AnalysisCard title={t('stats.recentTrend')}>
          <View style={styles.chart}>
            {trend.map(({ session, accuracy }) => {
              const percent = formatPercent(Math.round(accuracy));
              const backgroundColor = shootingTypeColor(session.type, colors);
              return (
                <Pressable
                  key={session.id}
                  role="button"
                  aria-label={`${translateSessionType(t, session.type)}, ${percent}`}
                  onPress={() => open(session)}
                  style={styles.column}
                >
                  <View style={styles.space}>
                    <View style={[styles.bar, { height: `${accuracy}%`, backgroundColor }]} />
                  </View>
                  <Text numberOfLines={1} style={styles.percent}>
                    {percent}
                  </Text>
                </Pressable>
              );
            })}
          </View>
        </AnalysisCard>
      )}
      <View style={styles.extremes}>
        {extremes.map(
          ({ title, result, color }) =>
            result && (
              <Pressable
                key={title}
                role="button"
                onPress={() => open(result.session)}
                style={[styles.extreme, { borderColor: color }]}
              >
                <Text style={styles.title}>{title}</Text>
                <Text style={styles.figure}>{formatPercent(result.accuracy, 1)}</Text>
                <Text style={styles.title}>{formatDateShort(result.session.session_date)}</Text>
              </Pressable>
            ),
        )}
      </View>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chart: { flexDirection: 'row', gap: 4, height: 140 },
    column: { flex: 1, maxWidth: 56, gap: 4 },
    space: { flex: 1, justifyContent: 'flex-end' },
    bar: { minHeight: 2, borderRadius: borderRadius.sm },
    percent: { textAlign: 'center', fontSize: 10, color: colors.textSecondary },
    extremes: { flexDirection: 'row', gap: spacing.md },
    extreme: {
      flex: 1,
      alignItems: 'center',
      gap: 4,
      padding: spacing.md,
      borderWidth: 2,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    title: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    figure: { ...typography.h2, color: colors.text },
  }),
);

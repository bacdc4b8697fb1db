import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { AccuracyBar } from '@/ui/charts/AccuracyBar';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import {
  type ConditionsAccuracy,
  computeConditionsAccuracy,
  MIN_BUCKET_SHOTS,
} from '../../model/conditionsAccuracy';
import { useAthleteShootings } from '../useAthleteShootings';
import { CardBody, Note } from './CardBody';

const labels = {
  calm: 'stats.conditionsWindCalm',
  moderate: 'stats.conditionsWindModerate',
  strong: 'stats.conditionsWindStrong',
  sunny: 'stats.weatherSunny',
  cloudy: 'stats.weatherCloudy',
  rain: 'stats.weatherRain',
  snow: 'stats.weatherSnow',
  other: 'stats.conditionsWeatherOther',
} as const;

/** How an athlete shoots in wind and weather. */
export function ConditionsAccuracyCard({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const shootings = useAthleteShootings(athleteId);
  const { wind, weather, totalShots } = useMemo(
    () =>
      computeConditionsAccuracy(
        shootings.map(({ session }) => session),
        shootings.flatMap(({ shots }) => shots),
      ),
    [shootings],
  );
  if (totalShots === 0) return <Note>{t('stats.noDataYet')}</Note>;
  return (
    <CardBody>
      <Note>{t('stats.conditionsSubtitle')}</Note>
      <Conditions title={t('stats.conditionsByWind')} {...wind} />
      <Conditions title={t('stats.conditionsByWeather')} {...weather} />
    </CardBody>
  );
}

type Props = { title: string } & ConditionsAccuracy['wind' | 'weather'];

function Conditions({ title, visible, hidden }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const named = hidden.map(({ key, shots }) => `${t(labels[key])} (${shots})`);
  return (
    <View style={styles.group}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {visible.map(({ key, accuracy, shots }) => (
        <View key={key} style={styles.bucket}>
          <AccuracyBar
            label={t(labels[key])}
            percent={accuracy}
            color={colors[accuracy >= 80 ? 'success' : accuracy >= 60 ? 'primary' : 'error']}
          />
          <Note>{t('stats.conditionsShots', { count: shots })}</Note>
        </View>
      ))}
      {visible.length === 0 && <Note>{t('stats.conditionsNoBucket')}</Note>}
      {hidden.length > 0 && (
        <Note>
          {t('stats.conditionsHidden', { min: MIN_BUCKET_SHOTS, buckets: named.join(', ') })}
        </Note>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    group: { gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    bucket: { gap: 2 },
  }),
);

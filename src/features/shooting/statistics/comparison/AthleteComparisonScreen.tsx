import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { Pressable } from '@/ui/components/Pressable';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ComparedAthletePicker } from './ComparedAthletePicker';
import { ComparedAthletes } from './ComparedAthletes';

/** All that two athletes ever shot, side by side. */
export function AthleteComparisonScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const styles = useStyles();
  const colors = useColors();
  const { params } = useRoute<RouteProp<AthletesRoutes, 'AthleteComparison'>>();
  const [ids, setIds] = useState([params?.athleteId1, params?.athleteId2] as const);
  /** The side for which an athlete is being chosen. */
  const [side, setSide] = useState<0 | 1 | null>(null);
  const [left, right] = ids;
  const athletes = useStore((state) => state.athletes);
  const athleteOf = (id: string | undefined) => rowsBy(athletes, 'id', id)[0];
  const choose = (id: string) => {
    setIds(side === 0 ? [id, right] : [left, id]);
    setSide(null);
  };
  return (
    <ScreenFrame scrolls title={t('stats.compareAthletes')} onBack={() => navigation.goBack()}>
      <View style={styles.column}>
        <View style={styles.sides}>
          <Side athlete={athleteOf(left)} color={colors.textAccent} onPress={() => setSide(0)} />
          <Text style={styles.versus}>{t('stats.comparison')}</Text>
          <Side athlete={athleteOf(right)} color={colors.success} onPress={() => setSide(1)} />
        </View>
        {left && right ? (
          <ComparedAthletes
            left={{ id: left, name: athleteOf(left)?.firstname || `${t('common.athlete')} 1` }}
            right={{ id: right, name: athleteOf(right)?.firstname || `${t('common.athlete')} 2` }}
          />
        ) : (
          <EmptyState
            icon={<AthletesIcon size={64} color={colors.textSecondary} />}
            title={t('stats.selectAthlete')}
            description={t('stats.selectTwoAthletes')}
          />
        )}
      </View>
      <ComparedAthletePicker
        visible={side !== null}
        chosenIds={ids}
        onClose={() => setSide(null)}
        onChoose={choose}
      />
    </ScreenFrame>
  );
}

interface SideProps {
  athlete: Athlete | undefined;
  color: string;
  onPress: () => void;
}

function Side({ athlete, color, onPress }: SideProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Pressable role="button" onPress={onPress} style={[styles.side, { borderColor: color }]}>
      {athlete ? (
        <AthleteAvatar athlete={athlete} size={48} color={color} />
      ) : (
        <AthletesIcon size={32} color={color} />
      )}
      <Text numberOfLines={3} style={styles.name}>
        {athlete ? athleteName(athlete) : t('stats.selectAthlete')}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    sides: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    side: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      minHeight: 120,
      padding: 12,
      borderWidth: 2,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    name: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      textAlign: 'center',
      color: colors.text,
    },
    versus: { ...typography.body, color: colors.textSecondary },
  }),
);

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import type { AthletesRoutes } from '@/app/shared/routes';
import { rowsBy } from '@/data/rows';
import { useSessionCountByAthleteId } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { TeamIcon } from '@/ui/icons/areaIcons';
import { ArrowRightIcon } from '@/ui/icons/arrowIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { useAthletePermissions } from '../athletePermissions';

/** A card for each area of the athlete's data, in two columns on tablets. */
export function AthleteSections({ athleteId }: { athleteId: string }) {
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const place = isTablet && styles.half;
  return (
    <View style={isTablet ? styles.columns : styles.column}>
      <View style={place}>
        <Shootings athleteId={athleteId} />
      </View>
      <View style={place}>
        <Teams athleteId={athleteId} />
      </View>
    </View>
  );
}

function Shootings({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit } = useAthletePermissions(athleteId);
  return (
    <Section
      Icon={ShootingIcon}
      title={t('shooting.shootings')}
      count={useSessionCountByAthleteId(athleteId)}
      onPress={() => navigation.navigate('AthleteSessions', { athleteId })}
    >
      {canEdit && (
        <Pressable
          role="button"
          aria-label={`${t('common.add')}: ${t('shooting.newShooting')}`}
          onPress={() => navigation.navigate('ShootingSession', { athleteId })}
          style={styles.add}
        >
          <PlusIcon size={20} color={colors.textDark} />
        </Pressable>
      )}
    </Section>
  );
}

function Teams({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const teams = useStore(
    useShallow((state) => {
      const memberships = rowsBy(state.athleteTeams, 'athlete_id', athleteId);
      const ids = new Set(memberships.map(({ team_id }) => team_id));
      return state.teams.filter(({ id }) => ids.has(id));
    }),
  );
  return (
    <Section Icon={TeamIcon} title={t('teams.title')} count={teams.length}>
      {teams.length === 0 ? (
        <Text style={styles.hint}>{t('teams.noTeams')}</Text>
      ) : (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={styles.chips}
        >
          {teams.map(({ id, name, color }) => {
            const ground = color || colors.primary;
            return (
              <Text
                key={id}
                style={[
                  styles.chip,
                  { backgroundColor: ground, color: getContrastTextColor(ground) },
                ]}
              >
                {name}
              </Text>
            );
          })}
        </ScrollView>
      )}
    </Section>
  );
}

interface SectionProps {
  Icon: (props: IconProps) => ReactNode;
  title: string;
  count: number;
  onPress?: () => void;
  children: ReactNode;
}

function Section({ Icon, title, count, onPress, children }: SectionProps) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.card}>
      <Pressable
        role={onPress ? 'button' : 'heading'}
        aria-label={`${title}, ${count}`}
        disabled={!onPress}
        onPress={onPress}
        style={styles.header}
      >
        <Icon size={22} color={colors.textAccent} />
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.count}>{count}</Text>
        {onPress && <ArrowRightIcon size={20} color={colors.textSecondary} />}
      </Pressable>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    columns: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.md },
    half: { flex: 1 },
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    header: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    count: {
      overflow: 'hidden',
      minWidth: 28,
      paddingHorizontal: 8,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      ...typography.caption,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
    add: {
      alignItems: 'center',
      justifyContent: 'center',
      alignSelf: 'flex-end',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    hint: { ...typography.caption, color: colors.textSecondary },
    chips: { gap: spacing.sm },
    chip: {
      overflow: 'hidden',
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderRadius: borderRadius.full,
      ...typography.caption,
      fontWeight: typography.weights.semibold,
    },
  }),
);

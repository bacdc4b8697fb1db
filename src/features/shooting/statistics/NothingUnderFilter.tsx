import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useWithheld } from '@/features/athletes/useWithheld';
import { EmptyState } from '@/ui/components/EmptyState';
import { Pressable } from '@/ui/components/Pressable';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { AthleteStats, StatsFilter } from '../model/stats/athleteStats';
import { SESSION_TYPE_ORDER } from '../model/stats/sessionTypes';
import { describeFilter } from './filterTexts';

interface Props {
  athleteId: string;
  stats: AthleteStats;
  onChange: (changes: Partial<StatsFilter>) => void;
}

/** Says what the filter hides, and offers to widen it. */
export function NothingUnderFilter({ athleteId, stats, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { filter, hidden, current } = stats;
  const { period, types } = filter;
  // There are sessions, but none with a shot in the stance.
  const isStanceEmpty = current !== null;
  const isFiltered = hidden.total > 0 || isStanceEmpty;
  const isWithheld = useWithheld(athleteId);
  const nothing = isWithheld ? 'athletes.withheld' : 'stats.noSessionsYet';
  const suggestions = [
    ...SESSION_TYPE_ORDER.filter((type) => hidden.byType[type] > 0).map((type) => ({
      text: t('stats.filteredEmptyAction', { type: t(`shooting.types.${type}`) }),
      changes: { types: { ...types, [type]: true } },
    })),
    isStanceEmpty && {
      text: t('stats.filteredEmptyBothStances'),
      changes: { stance: 'both' as const },
    },
    period !== 'all' &&
      hidden.outsidePeriod > 0 && {
        text: t('stats.filteredEmptyWiden'),
        changes: { period: 'all' as const },
      },
  ].filter((each) => each !== false);
  return (
    <View>
      <EmptyState
        icon={<ChartIcon size={64} color={colors.textSecondary} />}
        title={t(isFiltered ? 'stats.filteredEmptyTitle' : nothing)}
        description={
          isFiltered
            ? [
                t('stats.filteredEmptyBody', { filter: describeFilter(t, filter) }),
                hidden.total > 0 && t('stats.filteredEmptyHidden', { count: hidden.total }),
              ]
                .filter(Boolean)
                .join(' ')
            : isWithheld
              ? undefined
              : t('shooting.noShootings')
        }
      />
      <View style={styles.suggestions}>
        {suggestions.map(({ text, changes }) => (
          <Pressable
            key={text}
            role="button"
            onPress={() => onChange(changes)}
            style={styles.suggestion}
          >
            <Text style={styles.text}>{text}</Text>
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    suggestions: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'center',
      gap: spacing.sm,
    },
    suggestion: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderWidth: 1.5,
      borderStyle: 'dashed',
      borderColor: colors.textAccent,
      borderRadius: borderRadius.full,
    },
    text: { ...typography.caption, color: colors.textAccent },
  }),
);

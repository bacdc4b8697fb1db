import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { shootingTypeColor } from '../components/TypeChips';
import { STANCE_FILTERS } from '../model/sessionStance';
import type { StatsFilter } from '../model/stats/athleteStats';
import {
  activeSessionTypes,
  SESSION_TYPE_ORDER,
  toggleSessionType,
} from '../model/stats/sessionTypes';
import { TIME_PERIODS } from '../model/stats/statsPeriod';
import { describeFilter, periodTexts, stanceTexts } from './filterTexts';

interface Props {
  filter: StatsFilter;
  onChange: (changes: Partial<StatsFilter>) => void;
}

/** Which shootings the statistics look at. */
export function StatsFilters({ filter, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { period, types, stance } = filter;
  return (
    <View style={styles.filters}>
      <FilterChips
        allowDeselect={false}
        options={TIME_PERIODS.map((key) => ({ key, label: t(periodTexts[key]) }))}
        selectedKey={period}
        onSelect={(key) => key && onChange({ period: key })}
      />
      <View>
        <Text style={styles.label}>{t('stats.filterByType')}</Text>
        <FilterChips
          multiSelect
          about={t('stats.filterByType')}
          options={SESSION_TYPE_ORDER.map((key) => ({
            key,
            label: t(`shooting.types.${key}`),
            color: shootingTypeColor(key, colors),
          }))}
          selectedKeys={activeSessionTypes(types)}
          onToggle={(type) => type && onChange({ types: toggleSessionType(types, type) })}
        />
      </View>
      <View>
        <Text style={styles.label}>{t('stats.filterByStance')}</Text>
        <FilterChips
          allowDeselect={false}
          about={t('stats.filterByStance')}
          options={STANCE_FILTERS.map((key) => ({ key, label: t(stanceTexts[key]) }))}
          selectedKey={stance}
          onSelect={(key) => key && onChange({ stance: key })}
        />
      </View>
      <Text style={styles.active}>{describeFilter(t, filter)}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    filters: { gap: spacing.md },
    label: { ...typography.label, color: colors.textSecondary },
    active: { ...typography.caption, color: colors.textSecondary },
  }),
);

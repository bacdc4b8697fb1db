import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { SessionFilter } from '../listedSessions';

interface Props {
  filter: SessionFilter;
  onChange: (filter: SessionFilter) => void;
}

export function SessionFilters({ filter, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const all = { key: null, label: t('common.all') };
  return (
    <View style={styles.filters}>
      <Text style={styles.label}>{t('shooting.filterByType')}</Text>
      <FilterChips
        options={[
          all,
          { key: 'training', label: t('shooting.types.training'), color: colors.primary },
          { key: 'zeroing', label: t('shooting.types.zeroing'), color: colors.warning },
          { key: 'race', label: t('shooting.types.race'), color: colors.error },
        ]}
        selectedKey={filter.type}
        onSelect={(type) => onChange({ ...filter, type })}
      />
      <Text style={[styles.label, styles.secondLabel]}>{t('shooting.stance')}</Text>
      <FilterChips
        options={[
          all,
          { key: 'prone', label: t('shooting.prone') },
          { key: 'standing', label: t('shooting.standing') },
        ]}
        selectedKey={filter.stance}
        onSelect={(stance) => onChange({ ...filter, stance })}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    filters: { marginBottom: spacing.md },
    label: { ...typography.label, color: colors.textSecondary },
    secondLabel: { marginTop: spacing.sm },
  }),
);

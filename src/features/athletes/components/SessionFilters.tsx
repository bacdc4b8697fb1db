import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { TypeChips } from '@/features/shooting/components/TypeChips';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { SessionFilter } from '../listedSessions';

interface Props {
  filter: SessionFilter;
  onChange: (filter: SessionFilter) => void;
}

export function SessionFilters({ filter, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.filters}>
      <TypeChips type={filter.type} onChange={(type) => onChange({ ...filter, type })} />
      <Text style={[styles.label, styles.secondLabel]}>{t('shooting.stance')}</Text>
      <FilterChips
        about={t('shooting.stance')}
        options={[
          { key: null, label: t('common.all') },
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
    secondLabel: { marginTop: spacing.md },
  }),
);

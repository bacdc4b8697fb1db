import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { NumberField } from '@/ui/components/NumberField';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { type CompletionFields, hitRate } from '../model/completionFields';

interface Props {
  fields: CompletionFields;
  onChange: (changes: Partial<CompletionFields>) => void;
}

export function ShootingResult({ fields, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const rate = hitRate(fields);
  return (
    <View style={styles.result}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {t('trainingPlans.sessionCompletion.shooting')}
      </Text>
      <View style={styles.fields}>
        {(['hits', 'shots', 'penalties'] as const).map((name) => (
          <NumberField
            key={name}
            label={t(`trainingPlans.sessionCompletion.${name}`)}
            format={wholeNumber}
            maxLength={4}
            value={fields[name]}
            onChange={(value) => onChange({ [name]: value })}
            style={styles.field}
          />
        ))}
      </View>
      {rate !== null && (
        <Text
          style={styles.rate}
        >{`${formatPercent(rate)} ${t('trainingPlans.sessionCompletion.accuracy')}`}</Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    result: { gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    fields: { flexDirection: 'row', alignItems: 'flex-end', gap: spacing.sm },
    field: { flex: 1 },
    rate: { ...typography.caption, color: colors.textSecondary },
  }),
);

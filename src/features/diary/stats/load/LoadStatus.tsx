import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { PMCSeries } from '@/server/endpoints/diaryStatisticsCalls';
import { formatDateShort } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import { FormStatusBadge, formStatusColor, LOAD_COLORS, readFormStatus } from './formStatus';
import { signedForm } from './loadScale';

interface Props extends Pick<PMCSeries, 'current'> {
  /** The day on which there will be a form, where there is none yet. */
  formFrom?: string | null;
}

/** Today's form, and the two figures that it comes from. */
export function LoadStatus({ current, formFrom }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const status = readFormStatus(current.form_status);
  const color = formStatusColor(status, colors);
  // Below each other where large letters would break a figure.
  const half = { flexGrow: 1, flexShrink: 1, flexBasis: 130 * useWindowDimensions().fontScale };
  return (
    <View style={styles.row}>
      <View style={[styles.box, half]}>
        {formFrom ? (
          <Text style={styles.label}>
            {t('diary.stats.pmc.formFrom', { date: formatDateShort(formFrom) })}
          </Text>
        ) : (
          <>
            <FormStatusBadge status={status} size={36} />
            <View style={styles.texts}>
              <Text style={[styles.status, { color: readableOn(colors.surfaceLight, color) }]}>
                {t(`diary.stats.pmc.${status}`)}
              </Text>
              <Text
                testID="load-form"
                style={[styles.value, { color: readableOn(colors.surfaceLight, color) }]}
              >
                {signedForm(current.tsb)}
              </Text>
              <Text style={styles.label}>TSB</Text>
            </View>
          </>
        )}
      </View>
      <View style={[styles.parts, half]}>
        <Part label={t('diary.stats.pmc.fitness')} value={current.ctl} color={LOAD_COLORS.ctl} />
        <Part label={t('diary.stats.pmc.fatigue')} value={current.atl} color={LOAD_COLORS.atl} />
      </View>
    </View>
  );
}

function Part({ label, value, color }: { label: string; value: number; color: string }) {
  const styles = useStyles();
  return (
    <View style={[styles.box, styles.part]}>
      <View style={[styles.bar, { backgroundColor: color }]} />
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.partValue}>{formatNumber(value, 0)}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    texts: { flexShrink: 1 },
    parts: { gap: spacing.sm },
    part: { flexGrow: 1, flexWrap: 'wrap' },
    bar: { width: 4, height: 20, borderRadius: borderRadius.full },
    status: { ...typography.caption, fontWeight: typography.weights.semibold },
    value: { fontSize: 32, lineHeight: 38, fontWeight: typography.weights.bold },
    label: { flexShrink: 1, fontSize: 13, color: colors.textSecondary },
    partValue: { marginLeft: 'auto', ...typography.h3, color: colors.text },
  }),
);

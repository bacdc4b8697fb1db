import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ZONES } from '@/features/trainingload/model/heartRateZones';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormSection } from '@/ui/components/FormSection';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { MaxHeartRate } from './MaxHeartRate';
import type { ZoneForm } from './useZoneForm';
import { ZoneBar } from './ZoneBar';
import { ZoneRow } from './ZoneRow';

interface Props {
  zones: ZoneForm;
  canEdit: boolean;
  /** Whether the limits can follow from the maximum. */
  canRecalculate?: boolean;
  /** Above the maximum. */
  children?: ReactNode;
}

export function ZoneEditor({ zones, canEdit, canRecalculate, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View>
      {!canEdit && (
        <View style={styles.badge}>
          <QuietBadge text={t('common.viewOnly')} />
        </View>
      )}
      {children}
      <FormSection title={t('hrZones.maxHR')}>
        <MaxHeartRate zones={zones} canEdit={canEdit} />
        {canEdit && canRecalculate && (
          <ActionButton
            look="choice"
            Icon={RefreshIcon}
            label={t('hrZones.recalculateZones')}
            onPress={zones.recalculate}
          />
        )}
      </FormSection>
      <FormSection title={t('hrZones.zoneThresholds')}>
        <Text style={styles.hint}>
          {t(canEdit ? 'hrZones.dragToAdjust' : 'hrZones.thresholdsDescription')}
        </Text>
        <ZoneBar zones={zones} canEdit={canEdit} />
        {ZONES.map((zone) => (
          <ZoneRow key={zone} zone={zone} zones={zones} canEdit={canEdit} />
        ))}
      </FormSection>
      {canEdit && (
        <ActionButton
          look="plain"
          Icon={RefreshIcon}
          label={t('hrZones.resetToDefaults')}
          onPress={zones.reset}
        />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: { flexDirection: 'row', marginBottom: spacing.md },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);

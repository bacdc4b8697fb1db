import IconCloudDownload from '@tabler/icons-react-native/IconCloudDownload';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useUser } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { PointsBox } from '@/features/account/consent/PointsBox';
import { formatDate } from '@/shared/dateFormat';
import { tellFailure } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { FormSection } from '@/ui/components/FormSection';
import { StatsChip, StatsChips } from '@/ui/components/StatsChip';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { connectHealth } from '../connect/connectHealth';
import { HealthConsentRequest } from '../connect/HealthConsentRequest';
import {
  closeHistoricalImport,
  startHistoricalImport,
  useHistoricalImport,
} from '../import/historicalImport';
import { importedMetrics } from '../import/syncFitnessMetrics';
import {
  HISTORICAL_IMPORT_RANGES,
  type HistoricalImportRange,
  startOfRange,
} from '../model/importRanges';
import { healthService } from '../store/healthService';
import { ImportProgress } from './ImportProgress';
import { ImportResult } from './ImportResult';

interface Props {
  visible: boolean;
  onClose: () => void;
  athleteId: string;
  userId: string;
}

/** Fetches what was measured before the health store was connected. */
export function HistoricalImportModal({ visible, athleteId, userId, ...props }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const hasConsent = useStore((state) => state.hasHealthConsent());
  const [range, setRange] = useState<HistoricalImportRange>('last90Days');
  const last = useHistoricalImport();
  const accountCreatedAt = useUser()?.created_at;

  const close = () => {
    closeHistoricalImport();
    props.onClose();
  };
  const start = () => {
    if (!athleteId || !userId) return tellFailure(t('health.import.noAthleteError'));
    haptics.light();
    void startHistoricalImport(athleteId, userId, startOfRange(range, accountCreatedAt));
  };

  const body = () => {
    if (!hasConsent) {
      return (
        <HealthConsentRequest
          title={t('health.import.consentRequired')}
          description={t('health.import.consentDescription')}
          onGranted={() => void connectHealth()}
        />
      );
    }
    if (last?.result) return <ImportResult result={last.result} onDone={close} />;
    if (last) return <ImportProgress progress={last.progress} />;
    return <RangeChoice range={range} onChange={setRange} onStart={start} />;
  };
  return (
    <FormModal
      visible={visible}
      narrow
      hideSave
      title={t('health.import.title')}
      icon={<IconCloudDownload color={colors.textAccent} />}
      onClose={close}
    >
      {body()}
    </FormModal>
  );
}

const ranges = Object.keys(HISTORICAL_IMPORT_RANGES) as HistoricalImportRange[];
const dataTypes = {
  Sleep: { setting: 'sync_sleep', record: 'SleepSession' },
  Weight: importedMetrics.weight,
  HRV: importedMetrics.hrv,
  RHR: importedMetrics.resting_hr,
  VO2Max: importedMetrics.vo2max,
} as const;

/** Without what is switched off, or refused in the health store. */
function useImportedTypes() {
  const settings = useStore((state) => state.healthSettings);
  const [granted, setGranted] = useState<ReadonlySet<string> | null>(null);
  useEffect(() => void healthService.grantedTypes().then(setGranted), []);
  return (Object.keys(dataTypes) as (keyof typeof dataTypes)[]).filter((type) => {
    const { setting, record } = dataTypes[type];
    return settings[setting] && (granted?.has(record) ?? true);
  });
}

function RangeChoice(props: {
  range: HistoricalImportRange;
  onChange: (range: HistoricalImportRange) => void;
  onStart: () => void;
}) {
  const { t } = useTranslation();
  const styles = useStyles();
  const start = startOfRange(props.range, useUser()?.created_at);
  const types = useImportedTypes();
  return (
    <View>
      <Text style={styles.text}>{t('health.import.description')}</Text>
      <FormSection title={t('health.import.selectDateRange')}>
        <StatsChips role="tablist">
          {ranges.map((range) => (
            <StatsChip
              key={range}
              isTab
              isOn={range === props.range}
              text={t(`health.import.${range}`)}
              onPress={() => props.onChange(range)}
            />
          ))}
        </StatsChips>
        <Text style={styles.period}>{`${formatDate(start)} – ${formatDate(new Date())}`}</Text>
        {types.length > 0 && (
          <PointsBox
            title={t('health.import.dataTypesTitle')}
            points={types.map((type) => t(`health.import.dataType${type}`))}
          />
        )}
      </FormSection>
      <ActionButton
        Icon={IconCloudDownload}
        label={t('health.import.startImport')}
        onPress={props.onStart}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    text: {
      ...typography.body,
      marginBottom: spacing.lg,
      lineHeight: 22,
      color: colors.textSecondary,
    },
    period: { ...typography.body, color: colors.text },
  }),
);

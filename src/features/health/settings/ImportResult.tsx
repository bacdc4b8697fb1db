import IconAlertCircle from '@tabler/icons-react-native/IconAlertCircle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useTranslation } from 'react-i18next';
import { PointsBox } from '@/features/account/consent/PointsBox';
import type { TextKey } from '@/i18n/textKey';
import { ActionButton } from '@/ui/components/ActionButton';
import { HealthStep } from '../connect/HealthStep';
import type { HistoricalImportResult } from '../import/runHistoricalImport';
import type { HealthSyncErrorType } from '../import/syncEngine';

const errorTexts: Record<HealthSyncErrorType, TextKey> = {
  PERMISSION_DENIED: 'health.sync.errorPermission',
  NETWORK_ERROR: 'health.sync.errorNetwork',
  SERVICE_UNAVAILABLE: 'health.sync.errorUnavailable',
  STORAGE_ERROR: 'health.sync.errorStorage',
  DATA_ERROR: 'health.import.unknownError',
  UNKNOWN: 'health.import.unknownError',
};

interface Props {
  result: HistoricalImportResult;
  onDone: () => void;
}

/** What was written stays, also when the import ended early. */
export function ImportResult({ result, onDone }: Props) {
  const { t } = useTranslation();
  const { error, ...counts } = result;
  const kinds = ['sleepRecords', 'fitnessMetrics', 'bbtRecords'] as const;
  const total = kinds.reduce((sum, kind) => sum + counts[kind], 0);
  const imported = t('health.import.importedCount', { count: total });
  return (
    <HealthStep
      Icon={error ? IconAlertCircle : IconCircleCheck}
      title={t(error ? 'health.import.failed' : 'health.import.success')}
      description={error ? t(errorTexts[error.type]) : imported}
      buttons={<ActionButton label={t('common.done')} onPress={onDone} />}
    >
      {total > 0 && (
        <PointsBox
          title={error && imported}
          points={kinds
            .filter((kind) => counts[kind] > 0)
            .map((kind) => t(`health.import.${kind}`, { count: counts[kind] }))}
        />
      )}
    </HealthStep>
  );
}

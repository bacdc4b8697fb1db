import IconAlertCircle from '@tabler/icons-react-native/IconAlertCircle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useTranslation } from 'react-i18next';
import { PointsBox } from '@/features/account/consent/PointsBox';
import { ActionButton } from '@/ui/components/ActionButton';
import { HealthStep } from '../connect/HealthStep';
import type { HistoricalImportResult } from '../import/runHistoricalImport';
import { syncErrorTexts } from '../import/syncErrorTexts';
import { unreadNightsText } from './commands';

interface Props {
  result: HistoricalImportResult;
  onDone: () => void;
}

/** What was written stays, also when the import ended early. */
export function ImportResult({ result, onDone }: Props) {
  const { t } = useTranslation();
  const { error, unreadNights, ...counts } = result;
  const kinds = ['sleepRecords', 'fitnessMetrics', 'bbtRecords'] as const;
  const total = kinds.reduce((sum, kind) => sum + counts[kind], 0);
  const imported = t('health.import.importedCount', { count: total });
  return (
    <HealthStep
      Icon={error ? IconAlertCircle : IconCircleCheck}
      title={t(error ? 'health.import.failed' : 'health.import.success')}
      description={
        error
          ? t(syncErrorTexts[error.type] ?? 'health.import.unknownError')
          : [imported, ...unreadNightsText(unreadNights)].join('\n')
      }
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

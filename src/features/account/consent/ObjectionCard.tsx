import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { apiClient } from '@/server/apiClient';
import { tellFailure } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import type { OneAtATime } from '@/ui/hooks/useOneAtATime';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow } from '../components/SettingsRow';
import { OBJECTION_TYPES } from '../model/consents';
import { ProcessingSheet } from './ProcessingSheet';
import { useProcessingChoice } from './useProcessingChoice';

/** To which kinds of processing the user objects. */
export function ObjectionCard({ isBusy, run }: OneAtATime) {
  const { t } = useTranslation();
  const choice = useProcessingChoice(apiClient.getObjectionStatus, run);
  const { status, change } = choice;
  const active = Object.entries(status?.objections ?? {}).flatMap(([type, since]) =>
    since == null ? [] : type,
  );

  const known =
    active.length > 0
      ? t('consent.objection.activeObjections', { count: active.length })
      : t('consent.objection.noObjections');
  const unknown = t(choice.hasFailed ? 'consent.objection.statusUnavailable' : 'common.loading');
  return (
    <SettingsCard title={t('consent.objection.title')}>
      <SettingsRow
        title={status ? known : unknown}
        description={status?.objection_reason ?? undefined}
      />
      <SettingsRow
        hasChevron
        title={t('consent.objection.manageObjections')}
        onPress={choice.open}
      />
      {choice.isOpen && (
        <ObjectionSheet
          // What the server answers only now must be ticked as well, or it would be withdrawn.
          key={status ? 'known' : 'unknown'}
          active={active}
          isBusy={isBusy}
          onObject={(types, reason) =>
            change(
              () => apiClient.objectToProcessing(types, reason),
              'consent.objection.objectionApplied',
            )
          }
          onWithdraw={(types) =>
            change(() => apiClient.withdrawObjection(types), 'consent.objection.objectionWithdrawn')
          }
          onClose={choice.close}
        />
      )}
    </SettingsCard>
  );
}

interface SheetProps {
  active: readonly string[];
  isBusy: boolean;
  onObject: (types: string[], reason: string) => void;
  onWithdraw: (types: string[]) => void;
  onClose: () => void;
}

function ObjectionSheet({ active, isBusy, onObject, onWithdraw, onClose }: SheetProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [selected, setSelected] = useState([...active]);
  const [reason, setReason] = useState('');

  const object = () => {
    const added = selected.filter((type) => !active.includes(type));
    if (added.length > 0) onObject(added, reason);
    else tellFailure(t('consent.objection.alreadyObjected'));
  };
  const withdraw = () => {
    const unticked = active.filter((type) => !selected.includes(type));
    if (unticked.length > 0) onWithdraw(unticked);
    else tellFailure(t('consent.objection.noActiveObjections'));
  };
  return (
    <ProcessingSheet
      title={t('consent.objection.title')}
      description={t('consent.objection.description')}
      question={t('consent.objection.selectTypes')}
      options={OBJECTION_TYPES.map((key) => ({
        key,
        label: t(`consent.objection.types.${key}`),
        description: t(`consent.objection.typeDescriptions.${key}`),
        isMarked: active.includes(key),
      }))}
      selected={selected}
      onSelect={setSelected}
      reason={{
        label: t('consent.objection.reason'),
        placeholder: t('consent.objection.reasonPlaceholder'),
        value: reason,
        onChange: setReason,
      }}
      onClose={onClose}
    >
      <ActionButton
        label={t('consent.objection.applyObjection')}
        isBusy={isBusy}
        onPress={object}
      />
      {active.length > 0 && (
        <ActionButton
          look="plain"
          label={t('consent.objection.withdrawObjection')}
          disabled={isBusy}
          onPress={withdraw}
        />
      )}
      <Text style={styles.note}>{t('consent.objection.unsubscribeLink')}</Text>
    </ProcessingSheet>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    note: {
      ...typography.caption,
      fontStyle: 'italic',
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);

/*
 * Shows which purposes are restricted and opens a sheet where the user changes or lifts the
 * restriction. The status, the open state and the running of changes come from
 * useProcessingChoice, which gets the screen's shared run. The sheet is mounted anew at each
 * opening, starts from the purposes that hold, and sends the complete selection when it is
 * applied.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { apiClient } from '@/server/apiClient';
import { confirm, tellFailure } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import type { OneAtATime } from '@/ui/hooks/useOneAtATime';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsRow } from '../components/SettingsRow';
import { RESTRICTABLE_PURPOSES } from '../model/consents';
import { ProcessingSheet } from './ProcessingSheet';
import { useProcessingChoice } from './useProcessingChoice';

/** For which purposes the user's data must rest. */
export function RestrictionCard({ isBusy, run }: OneAtATime) {
  const { t } = useTranslation();
  const choice = useProcessingChoice(apiClient.getRestrictionStatus, run);
  const { status, change } = choice;
  // An unknown status looks like "nothing restricted" in these two values, which is why open and
  // line test status itself.
  const restricted = status?.restricted_purposes ?? [];
  const isRestricted = status?.is_restricted ?? false;

  // With a status at hand the sheet opens at once. Without one it is loaded first, and if that
  // fails the user is told and the sheet stays shut.
  const open = async () => {
    // What is chosen in the sheet takes the place of all that holds, which must be known then.
    if (status || (await choice.reload())) choice.open();
    else tellFailure(t('consent.restriction.statusUnavailable'));
  };

  // Tells three cases apart: a known status, a failed load, and a load that is still under way.
  const line = status
    ? t(`consent.restriction.${isRestricted ? 'restrictedStatus' : 'notRestricted'}`)
    : t(choice.hasFailed ? 'consent.restriction.statusUnavailable' : 'common.loading');
  // A purpose without a translation appears under its raw key instead of vanishing from the line.
  const purposes = restricted.map((purpose) =>
    t(`consent.restriction.purposes.${purpose}`, { defaultValue: purpose }),
  );
  return (
    <SettingsCard title={t('consent.restriction.title')}>
      <SettingsRow title={line} description={isRestricted ? purposes.join(', ') : undefined} />
      <SettingsRow hasChevron title={t('consent.restriction.manageRestrictions')} onPress={open} />
      {choice.isOpen && (
        <RestrictionSheet
          restricted={restricted}
          isRestricted={isRestricted}
          isBusy={isBusy}
          onApply={(purposes, reason) =>
            change(
              () => apiClient.restrictProcessing(purposes, reason),
              'consent.restriction.restrictionApplied',
            )
          }
          onLift={() => change(apiClient.liftRestriction, 'consent.restriction.restrictionLifted')}
          onClose={choice.close}
        />
      )}
    </SettingsCard>
  );
}

interface SheetProps {
  /**
   * Read once, for the first selection.
   */
  restricted: readonly string[];
  isRestricted: boolean;
  isBusy: boolean;
  /**
   * Gets every purpose that is to hold from now on, not just the new ones.
   */
  onApply: (purposes: string[], reason: string) => void;
  onLift: () => void;
  onClose: () => void;
}

function RestrictionSheet(props: SheetProps) {
  const { restricted, isRestricted, isBusy, onApply, onLift, onClose } = props;
  const { t } = useTranslation();
  // A copy taken on mount, so a later change of the prop does not disturb what the user is
  // ticking. If sharing already holds and the user ticks marketing, the selection is [sharing,
  // marketing] and both are sent.
  const [selected, setSelected] = useState([...restricted]);
  const [reason, setReason] = useState('');
  const question = t('consent.restriction.selectPurposes');
  const description = t('consent.restriction.description');

  // An empty selection is not taken as a wish to lift everything. The user is asked to choose, and
  // lifting has its own button.
  const apply = () => {
    if (selected.length > 0) onApply(selected, reason);
    else tellFailure(question);
  };
  // Ends all restrictions at once, whatever is ticked, so it asks for confirmation first.
  const lift = async () => {
    const title = t('consent.restriction.liftRestriction');
    const message = t('consent.restriction.liftQuestion');
    const confirmText = t('common.confirm');
    if (await confirm({ title, message, confirmText })) onLift();
  };
  // The button for lifting appears only while a restriction holds. It is disabled during other
  // work, whereas the apply button shows the busy state.
  return (
    <ProcessingSheet
      title={t('consent.restriction.title')}
      description={description}
      question={question}
      options={RESTRICTABLE_PURPOSES.map((key) => ({
        key,
        label: t(`consent.restriction.purposes.${key}`),
        description: t(`consent.restriction.purposeDescriptions.${key}`),
      }))}
      selected={selected}
      onSelect={setSelected}
      reason={{
        label: t('consent.restriction.reason'),
        placeholder: t('consent.restriction.reasonPlaceholder'),
        value: reason,
        onChange: setReason,
      }}
      onClose={onClose}
    >
      <ActionButton
        label={t('consent.restriction.applyRestriction')}
        isBusy={isBusy}
        onPress={apply}
      />
      {isRestricted && (
        <ActionButton
          look="plain"
          label={t('consent.restriction.liftRestriction')}
          disabled={isBusy}
          onPress={lift}
        />
      )}
    </ProcessingSheet>
  );
}

/*
 * Turns pending policy updates into the entries of a PolicySheet and grants what the user ticks,
 * each at its current version. After that the ticked types leave the store's pending updates and
 * the sheet closes. Types left unticked stay pending.
 */
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import {
  type ConsentType,
  type PendingConsentUpdate,
  REQUIRED_CONSENT_TYPES,
} from '../model/consents';
import { giveConsents } from './changeConsent';
import { PolicySheet } from './PolicySheet';

interface Props {
  visible: boolean;
  updates: readonly PendingConsentUpdate[];
  onClose: () => void;
}

/** Asks again for consents whose policy has changed; what is not required can wait. */
export function ReConsentModal({ visible, updates, onClose }: Props) {
  const { t } = useTranslation();
  const accept = async (types: ConsentType[]) => {
    // The lookup cannot miss: PolicySheet hands over only ticked types that are still listed, and
    // the list is made from updates.
    const accepted = types.map((type) => ({
      type,
      policy_version: updates.find((update) => update.consent_type === type)!.current_version,
    }));
    // With nothing ticked no request is made and the sheet just closes. A rejection passes through
    // to PolicySheet, which shows the failure.
    if (accepted.length > 0 && !(await giveConsents(accepted))) return;
    for (const type of types) useStore.getState().clearPendingConsentUpdate(type);
    onClose();
  };
  const hasRequired = updates.some((update) =>
    REQUIRED_CONSENT_TYPES.includes(update.consent_type),
  );
  return (
    <PolicySheet
      visible={visible}
      title={t('consent.policyUpdated')}
      description={t('consent.policyUpdatedDescription')}
      policies={updates.map((update) => ({
        type: update.consent_type,
        note: t('consent.versionChange', {
          from: update.previous_version,
          to: update.current_version,
        }),
      }))}
      onAccept={accept}
      failureText={t('consent.updateFailed')}
      logTag="[ReConsentModal]"
      onLater={hasRequired ? undefined : onClose}
    />
  );
}

import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ApiError } from '@/server/apiError';
import { authService } from '@/server/auth/authService';
import { getServerMessage } from '@/server/errorMessages';
import { logger } from '@/shared/logger';
import {
  buildOwnershipTransfers,
  countAthletesToBeDeleted,
  type Decisions,
  type DeletionPreview,
} from '../model/deletionPreview';

/** One attempt, from the look at what would happen to the deletion itself. */
export function useAccountDeletion(onDeleted: () => void) {
  const { t } = useTranslation();
  const [preview, setPreview] = useState<DeletionPreview | null>(null);
  const [hasPreviewFailed, setHasPreviewFailed] = useState(false);
  const [decisions, setDecisions] = useState<Decisions>({});
  const [password, setPassword] = useState('');
  const [isAcknowledged, setIsAcknowledged] = useState(false);
  const [isDeleting, setIsDeleting] = useState(false);
  const [failure, setFailure] = useState<string | null>(null);

  const loadPreview = async () => {
    setPreview(null);
    setHasPreviewFailed(false);
    try {
      setPreview(await authService.getDeletionPreview());
    } catch (error) {
      logger.error('[AccountDeletionModal] Failed to load the preview:', error);
      setHasPreviewFailed(true);
    }
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: once an attempt
  useEffect(() => {
    void loadPreview();
  }, []);

  const deleteAccount = async () => {
    setIsDeleting(true);
    setFailure(null);
    try {
      await authService.deleteAccount(password, buildOwnershipTransfers(preview, decisions));
    } catch (error) {
      logger.error('[AccountDeletionModal] Failed to delete the account:', error);
      const { errors = {} } = error as ApiError;
      const refusal = Object.values(errors)[0]?.[0] || getServerMessage(error);
      setFailure(refusal || t('settings.deleteAccountFailed'));
      setIsDeleting(false);
      // Others can take over the athletes now than those who are shown.
      if (errors.ownership_transfers) void loadPreview();
      return;
    }
    onDeleted();
  };

  return {
    preview,
    isLoading: !preview && !hasPreviewFailed,
    hasPreviewFailed,
    loadPreview,
    decisions,
    decide: (athleteId: string, heirId: string) =>
      setDecisions((known) => ({ ...known, [athleteId]: heirId })),
    deletedAthletes: countAthletesToBeDeleted(preview, decisions),
    password,
    setPassword,
    isAcknowledged,
    toggleAcknowledged: () => setIsAcknowledged((isOn) => !isOn),
    isDeleting,
    mayDelete: password !== '' && isAcknowledged && preview !== null,
    failure,
    deleteAccount,
  };
}

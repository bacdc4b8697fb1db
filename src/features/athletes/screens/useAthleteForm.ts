import { useNavigation, useRoute } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { generateId } from '@/app/shared/ids';
import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { haptics } from '@/ui/haptics';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import { athletePermissionsIn } from '../athletePermissions';
import type { Athlete } from '../model/athlete';
import { type AthleteFields, changedDetails, checkFields, fieldsOf } from '../model/athleteFields';
import { addAthlete, addWeight, updateAthlete } from '../saveAthlete';

/** What the form holds and does. Without an athlete it adds one. */
export function useAthleteForm(shown: Athlete | undefined, ready: boolean) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const { key } = useRoute();
  const [start] = useState(() => {
    const measured = shown && useStore.getState().getLatestMetric(shown.id, 'weight')?.value;
    return {
      newId: generateId(),
      weight: measured ?? shown?.weight ?? null,
      fields: fieldsOf(shown, measured),
    };
  });
  const [fields, setFields] = useState(start.fields);
  const [isSaving, setIsSaving] = useState(false);
  // What the device has already. When a save fails half-way, the next one goes on from there.
  const saved = useRef({ athlete: shown, fields: start.fields, weight: start.weight });
  useUnsavedChangesGuard({ values: fields, ready, isSaving });

  const refuse = (message: TextKey) =>
    showDialog({ title: t('common.error'), message: t(message) });

  const save = async () => {
    const { details, issues } = checkFields(fields);
    if (!details) {
      logger.warn('[AthleteFormScreen] Validation failed:', issues);
      const isNameMissing = !fields.firstname || !fields.lastname;
      refuse(isNameMissing ? 'setupWizard.createAthlete.nameRequired' : 'common.validationFailed');
      return;
    }
    const state = useStore.getState();
    const userId = state.user?.id;
    if (!userId) {
      logger.error('[AthleteFormScreen] Cannot save athlete: user not authenticated');
      refuse('auth.sessionExpired');
      return;
    }
    const { athlete } = saved.current;
    if (athlete && !state.athletes.some(({ id }) => id === athlete.id)) {
      refuse('athletes.notFound');
      return;
    }
    if (athlete && !athletePermissionsIn(state, athlete.id).canEdit) {
      refuse('common.noEditPermission');
      return;
    }

    setIsSaving(true);
    try {
      const stored = athlete
        ? await updateAthlete(athlete, changedDetails(details, fields, saved.current.fields))
        : await addAthlete(start.newId, userId, details);
      saved.current = { ...saved.current, athlete: stored, fields };
      const { weight } = details;
      if (weight && weight !== saved.current.weight) {
        await addWeight(stored.id, userId, weight);
        saved.current.weight = weight;
      }
      haptics.success();
      // Still saving, so that nothing asks about unsaved changes. The user may have left meanwhile.
      const isOpen = navigation.getState()?.routes.some((route) => route.key === key);
      if (isOpen) navigation.goBack();
    } catch (error) {
      logger.error('[AthleteFormScreen] Save error:', error);
      setIsSaving(false);
      refuse('common.saveFailed');
    }
  };

  const change = (changes: Partial<AthleteFields>) =>
    setFields((before) => ({ ...before, ...changes }));
  return { fields, change, save, isSaving };
}

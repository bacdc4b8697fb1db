import { StackActions, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import type { ScreenRoutes } from '@/shared/routes';
import { useDraft } from '@/ui/hooks/useDraft';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { askBesidePlan } from '../askBesidePlan';
import { planRightsIn } from '../planRights';
import { savePlan } from '../savePlan';
import { askToMoveLogs } from './askToMoveLogs';
import { mergeExternalPlanChanges } from './mergeExternalPlanChanges';
import { type PlanView, planCommands } from './planCommands';
import { planFieldsOf, planValuesOf, unsavedIn } from './planFields';

/** The form of a plan with its weeks, and what of them is open. */
export function usePlanEditor(route: NonNullable<ScreenRoutes['CreateTrainingPlan']>) {
  const { planId, athleteId, templateId } = route;
  const { t } = useTranslation();
  const navigation = useNavigation();
  const savedAs = useRef<string>(undefined);
  const close = () => {
    const id = savedAs.current!;
    if (!planId && athleteId) {
      navigation.dispatch(StackActions.replace('AssignPlan', { planId: id, athleteId }));
    } else if (planId && id !== planId) {
      // Below the editor stands the plan that was left.
      navigation.dispatch(StackActions.popTo('TrainingPlanDetail', { planId: id }));
    } else navigation.goBack();
  };
  const plan = useStore((state) => rowsBy(state.trainingPlans, 'id', planId)[0]);
  const form = useRecordForm({
    collection: 'trainingPlans',
    id: planId,
    fieldsOf: (stored) => planFieldsOf(stored, templateId),
    valuesOf: planValuesOf,
    measureOf: unsavedIn,
    problemIn: ({ name }) => !name.trim() && t('trainingPlans.nameRequired'),
    canEdit: (stored) => !stored || planRightsIn(useStore.getState(), stored).canEdit,
    askToSave: async ({ shown, changes }, fields) => {
      const { athlete_id, start_date = shown?.start_date } = changes;
      if (!athlete_id || !shown?.athlete_id) return askToMoveLogs(shown, fields);
      // The copy for another athlete takes the place of what runs there.
      return (
        shown.status !== 'active' ||
        askBesidePlan([{ athleteId: athlete_id, startDate: start_date ?? '' }])
      );
    },
    save: async (edit, fields) => {
      savedAs.current = await savePlan(edit, fields);
      await draft.discard();
    },
    goneText: t('trainingPlans.planNotFound'),
    onDiscard: () => void draft.discard(),
    onSaved: close,
  });
  const draft = useDraft({
    place: form.isReady
      ? {
          form: 'plan',
          athleteId: planId ?? templateId ?? athleteId ?? '',
          date: plan?.updated_at ?? '',
        }
      : null,
    content: form.isDirty ? form.fields : null,
    restore: form.change,
  });

  const [view, setView] = useState<PlanView>({ openWeeks: new Set(), sheet: null });
  const [commands] = useState(() =>
    planCommands(
      form.change,
      (change) => setView((before) => ({ ...before, ...change(before) })),
      planId,
    ),
  );

  useEffect(() => void useStore.getState().loadSessionLibrary(), []);

  const stored = plan?.weeks;
  const foldIn = useEffectEvent(() => {
    const { weeks, shownWeeks } = form.fields;
    const merged = mergeExternalPlanChanges(weeks, stored, shownWeeks);
    const shown = mergeExternalPlanChanges(shownWeeks, stored);
    if (!shown.changed) return;
    form.change({ weeks: merged.weeks, shownWeeks: shown.weeks });
    logger.info('[CreateTrainingPlan] Folded synced plan changes into the open editor', planId);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the stored weeks change
  useEffect(() => {
    if (form.isReady && !form.isSaving) foldIn();
  }, [stored]);

  return { ...form, ...view, plan, commands };
}

export type PlanEditor = ReturnType<typeof usePlanEditor>;

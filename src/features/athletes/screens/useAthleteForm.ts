import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { athletePermissionsIn, seesWeight } from '../athletePermissions';
import { detailsOf, fieldsOf } from '../model/athleteFields';
import { AthleteFormSchema } from '../model/athleteSchemas';
import { saveAthlete } from '../saveAthlete';

/** Without an id it adds an athlete. */
export function useAthleteForm(id: string | undefined) {
  const { t } = useTranslation();
  const hasWeight = useStore((state) => !id || seesWeight(state, id));
  const form = useRecordForm({
    collection: 'athletes',
    id,
    fieldsOf: (athlete) =>
      fieldsOf(
        athlete,
        athlete && useStore.getState().getLatestMetric(athlete.id, 'weight')?.value,
      ),
    valuesOf: detailsOf,
    problemIn: (fields) => {
      const { firstname, lastname } = fields;
      if (!firstname || !lastname) return t('setupWizard.createAthlete.nameRequired');
      return AthleteFormSchema.safeParse(fields).error && t('common.validationFailed');
    },
    canEdit: (athlete) => !athlete || athletePermissionsIn(useStore.getState(), athlete.id).canEdit,
    save: saveAthlete,
    goneText: t('athletes.notFound'),
  });
  return { ...form, hasWeight };
}

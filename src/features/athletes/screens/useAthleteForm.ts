import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { athletePermissionsIn, seesWeight } from '../athletePermissions';
import { detailsOf, fieldsOf, hasTooLongText, LONGEST_TEXTS } from '../model/athleteFields';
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
      const isWrong = AthleteFormSchema.safeParse(fields).error || hasTooLongText(fields);
      return isWrong && t('common.validationFailed');
    },
    canEdit: (athlete) => !athlete || athletePermissionsIn(useStore.getState(), athlete.id).canEdit,
    save: (edit) => saveAthlete(edit),
    goneText: t('athletes.notFound'),
  });
  /** For the `FormField` of a text that can be too long for the server. */
  const line = (name: keyof typeof LONGEST_TEXTS) => {
    const limit = LONGEST_TEXTS[name];
    const isTooLong = form.fields[name].length > limit;
    return { ...form.text(name), error: isTooLong ? t('common.tooLong', { limit }) : undefined };
  };
  return { ...form, line, hasWeight };
}

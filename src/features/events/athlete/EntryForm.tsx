import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { changedFields } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { spacing } from '@/ui/theme/tokens';
import { changeEntryIn } from '../commands';
import { FinishTimeField } from '../FinishTimeField';
import type { EventAthlete } from '../model/eventAthlete';
import { useSharedBib } from '../sharedBib';
import { mayEditEvent } from '../useEventAccess';
import { entryDetailsOf, entryFieldsOf, guestNameOf, problemInEntry } from './entryFields';

interface Props {
  athlete: Athlete;
  entry: EventAthlete;
  onClose: () => void;
}

/** The athlete's page while it is edited. */
export function EntryForm({ athlete, entry, onClose }: Props) {
  const { t } = useTranslation();
  const { canEdit: canEditAthlete } = useAthletePermissions(athlete.id);
  const hasNameFields = athlete.is_guest && canEditAthlete;
  const { fields, text, ...form } = useRecordForm({
    collection: 'eventAthletes',
    id: entry.id,
    fieldsOf: (shown) => entryFieldsOf(shown, athlete),
    valuesOf: entryDetailsOf,
    problemIn: (fields) => {
      const problem = problemInEntry(fields);
      return problem && t(problem);
    },
    savesWithoutRecord: true,
    canEdit: () => mayEditEvent(entry.event_id),
    save: ({ shown = entry, changes }, fields) =>
      storage.change(async (draft) => {
        await changeEntryIn(draft, shown, changes);
        if (!hasNameFields) return;
        const name = changedFields(guestNameOf(fields, athlete), {
          firstname: athlete.firstname,
          lastname: athlete.lastname,
        });
        if (Object.keys(name).length === 0) return;
        await patchRecord(draft, 'athletes', athlete.id, name, { shown: athlete, updatedAt: now });
      }),
    goneText: t('events.saveChangesFailed'),
    onClose,
  });
  const sharedBib = useSharedBib(entry, fields.bib);
  return (
    <FormScreen title={athleteName(athlete)} form={form}>
      <View style={styles.fields}>
        {hasNameFields && (
          <>
            <FormField label={t('athletes.firstname')} {...text('firstname')} />
            <FormField label={t('athletes.lastname')} {...text('lastname')} />
          </>
        )}
        <FormField
          label={t('events.bibNumber')}
          isDoubtful
          hint={sharedBib}
          inputMode="numeric"
          {...text('bib')}
        />
        <FormField label={t('events.rank')} inputMode="numeric" maxLength={5} {...text('rank')} />
        <FinishTimeField {...text('finishTime')} />
        <FormField
          multiline
          numberOfLines={4}
          label={t('events.notesForEvent')}
          placeholder={t('events.addNotes')}
          {...text('notes')}
        />
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({ fields: { gap: spacing.md } });

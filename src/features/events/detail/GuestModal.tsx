import IconUser from '@tabler/icons-react-native/IconUser';
import { useTranslation } from 'react-i18next';
import { writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { useColors } from '@/ui/theme/ThemeProvider';
import { enterAthlete } from '../commands';
import { nextGuestName } from './guestNames';

/** Adds somebody who exists only for this event. */
export function GuestModal({ eventId, onClose }: { eventId: string; onClose: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { fields, text, ...form } = useRecordForm({
    collection: 'athletes',
    fieldsOf: () => ({ firstname: nextGuestName(useStore.getState().athletes, eventId) }),
    valuesOf: ({ firstname }) => ({ firstname: firstname.trim() }),
    save: (edit) =>
      storage.change(async (draft) => {
        await writeEdit(draft, 'athletes', edit, {
          ...nothingKnown,
          user_id: edit.userId,
          guest_event_id: eventId,
        });
        await enterAthlete(draft, { event_id: eventId, athlete_id: edit.id });
      }),
    onClose,
  });
  const isNameless = fields.firstname.trim() === '';
  return (
    <FormModal
      visible
      narrow
      title={t('events.addGuest')}
      icon={<IconUser color={colors.textAccent} />}
      {...form.modal}
      saveDisabled={isNameless}
    >
      <FormField
        autoFocus
        {...selectOnFocus()}
        label={t('events.guestNamePlaceholder')}
        returnKeyType="done"
        onSubmitEditing={isNameless ? undefined : form.save}
        {...text('firstname')}
      />
    </FormModal>
  );
}

const nothingKnown = {
  lastname: '',
  gender: null,
  birth_date: null,
  weight: null,
  height: null,
  tshirt_size: null,
  trousers_size: null,
  email: null,
  phone: null,
  links: null,
  is_guest: true,
  team_ids: [],
};

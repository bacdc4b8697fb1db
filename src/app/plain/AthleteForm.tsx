/*
 * Shows a form to add, edit or delete an athlete. Edits gather in `changes`, laid over the given
 * record for display, and saving hands on just those. Saving and deleting both run through
 * `write`, which closes the form on success and keeps it open with a dialog on failure. Storage is
 * written before the store in each case.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { FormModal } from '@/ui/components/FormModal';
import { spacing } from '@/ui/theme/tokens';
import { confirm, showDialog } from '../shared/dialogs';
import { generateId } from '../shared/ids';
import { logger } from '../shared/logger';
import { TextField } from './TextField';

type Fields = Pick<Athlete, 'firstname' | 'lastname' | 'notes'>;

interface Props {
  /** Null for a new one. */
  athlete: Athlete | null;
  onClose: () => void;
}

export function AthleteForm({ athlete, onClose }: Props) {
  const { t } = useTranslation();
  // Holds just the fields that were typed in; a text changed back to the original still counts as
  // a change.
  const [changes, setChanges] = useState<Partial<Fields>>({});
  const [isSaving, setIsSaving] = useState(false);
  // Later spreads win: blanks, then the record, then the edits. A null athlete adds nothing.
  const fields: Fields = { firstname: '', lastname: '', ...athlete, ...changes };
  // A name of spaces alone trims to an empty string and leaves saving disabled.
  const isNamed = [fields.firstname, fields.lastname].every((name) => name.trim());

  /** Storage first: the screen shows only what the device has kept. */
  const write = async (edit: () => Promise<void>, failure: string) => {
    setIsSaving(true);
    try {
      await edit();
      onClose();
    } catch (error) {
      logger.error('[AthleteForm] Failed to write:', error);
      // Reset on failure alone, so the user can try again; success closes the form.
      setIsSaving(false);
      showDialog({ title: t('common.error'), message: t(failure) });
    }
  };
  const save = () => write(() => saveAthlete(athlete, changes), 'common.saveFailed');
  const remove = async (id: string) => {
    const isSure = await confirm({
      title: t('common.delete'),
      message: t('athletes.deleteConfirm'),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (isSure) await write(() => deleteAthlete(id), 'common.deleteFailed');
  };
  const leave = async () => {
    // An untouched form closes without a question.
    const isSure =
      Object.keys(changes).length === 0 ||
      (await confirm({
        title: t('common.unsavedChanges'),
        message: t('common.unsavedChangesMessage'),
        cancelText: t('common.stayOnPage'),
        confirmText: t('common.discardChanges'),
        isDestructive: true,
      }));
    if (isSure) onClose();
  };

  const field = (name: keyof Fields, label: string) => ({
    label: t(label),
    value: fields[name] ?? '',
    // Builds on the latest state, so edits in quick succession do not overwrite each other.
    onChangeText: (text: string) => setChanges((before) => ({ ...before, [name]: text })),
  });
  return (
    <FormModal
      visible
      title={t(athlete ? 'athletes.editAthlete' : 'athletes.addAthlete')}
      onClose={leave}
      onSave={save}
      saveDisabled={!isNamed}
      isLoading={isSaving}
      onDelete={athlete ? () => remove(athlete.id) : undefined}
    >
      <View style={styles.fields}>
        <TextField {...field('firstname', 'athletes.firstName')} autoFocus={!athlete} />
        <TextField {...field('lastname', 'athletes.lastName')} />
        <TextField {...field('notes', 'athletes.notes')} multiline />
      </View>
    </FormModal>
  );
}

/** Writes only what the user changed: other fields may have come from the server meanwhile. */
async function saveAthlete(athlete: Athlete | null, changes: Partial<Fields>): Promise<void> {
  // Read at the moment of saving, so a sync during the editing is taken into account.
  const { user, athletes, addAthlete, updateAthlete } = useStore.getState();
  const updated_at = new Date().toISOString();
  if (athlete) {
    const isThere = athletes.some(({ id }) => id === athlete.id);
    // The throw ends up in `write`, which shows the failure and keeps what was typed.
    if (!isThere) throw new Error('Another device has deleted the athlete');
    const patch = { ...changes, updated_at };
    await storage.updateAthlete(athlete.id, patch, athlete);
    updateAthlete(athlete.id, { ...patch, is_dirty: true, synced_at: null });
    return;
  }
  const added: Athlete = {
    firstname: '',
    lastname: '',
    ...changes,
    id: generateId(),
    user_id: user!.id,
    created_at: updated_at,
    updated_at,
    team_ids: [],
    is_dirty: true,
    synced_at: null,
  };
  // If this rejects, the store stays as it was and the list shows no athlete that was not kept.
  await storage.addAthlete(added);
  addAthlete(added);
}

async function deleteAthlete(id: string): Promise<void> {
  await storage.deleteAthlete(id);
  useStore.getState().deleteAthlete(id);
}

const styles = StyleSheet.create({ fields: { gap: spacing.md } });

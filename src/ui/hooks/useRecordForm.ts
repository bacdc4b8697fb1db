import { useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { contentOf, continuing, mayBeMadeAnew } from '@/data/lostRecord';
import { rowsBy } from '@/data/rows';
import type { RecordCollection, RecordOf } from '@/data/storage/collections';
import { changedFields, type RecordEdit, RecordGone } from '@/data/storage/recordEdit';
import { storeField } from '@/data/store/storedLists';
import { type AppState, useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { focusMissingField } from '@/platform/focusMissingField';
import { whyFailed } from '@/server/whyFailed';
import { tellFailure } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import { useStillOpen } from './useStillOpen';
import { type LeavingTexts, useUnsavedChangesGuard } from './useUnsavedChangesGuard';

interface Options<Name extends RecordCollection, Fields, Values> {
  collection: Name;
  /** Without it the form makes a new record. */
  id?: string;
  /** Asked once: later copies from the server leave an open form alone. */
  fieldsOf: (record: RecordOf<Name> | undefined) => Fields;
  /** What the fields are in the record, whether they can be saved or not. */
  valuesOf: (fields: Fields) => Values;
  /** What tells unsaved changes, where the fields are too many to be compared with each key. */
  measureOf?: (fields: Fields) => object;
  /** Why the fields can't be saved, for the user. */
  problemIn?: (fields: Fields) => string | false | null | undefined;
  canEdit?: (record: RecordOf<Name> | undefined) => boolean;
  /** Asks about what the edit would take along; without the user's consent the form stays as it is. */
  askToSave?: (edit: RecordEdit<RecordOf<Name>, Values>, fields: Fields) => Promise<boolean>;
  /**
   * In one step, so that a failed one leaves nothing behind: `writeEdit` for the record, and
   * `writeRows` for rows of its own among the fields. There is no `before` for a new record.
   */
  save: (
    edit: RecordEdit<RecordOf<Name>, Values>,
    fields: Fields,
    before: Fields | undefined,
  ) => Promise<unknown>;
  /** When `save` itself looks for what has taken a lost record's place, and throws `RecordGone`. */
  savesWithoutRecord?: boolean;
  /** For the fields of a record that is made anew: its own rows in them need new ids, too. */
  withNewIds?: (fields: Fields) => Fields;
  /** What the user reads when a save failed for no known reason. */
  failureText?: TextKey;
  /** What the user reads when the record is gone and can't be made anew. */
  goneText?: string;
  leavingTexts?: LeavingTexts;
  /** The user leaves the form and gives up what was changed. */
  onDiscard?: () => void;
  /** For a form in a dialog, which is there only while it is open; a screen goes back. */
  onClose?: () => void;
  /** In place of closing. */
  onSaved?: (id: string) => void;
}

/** What the form was opened with, and what the user has made of it. */
interface Held<Row, Fields> {
  isReady: boolean;
  id: string;
  shown?: Row;
  fieldsBefore: Fields;
  fields: Fields;
  /** Of the deleted record in whose place a new one comes. */
  inherited?: Partial<Row>;
}

type LeftForm<Row, Fields> = Pick<Held<Row, Fields>, 'id' | 'shown' | 'fieldsBefore'> & {
  fields: Partial<Fields>;
};

/** The state of a record's form, and all that saving it must heed. */
export function useRecordForm<
  Name extends RecordCollection,
  Fields extends object,
  Values extends object,
>(options: Options<Name, Fields, Values>) {
  type Row = RecordOf<Name>;
  type HeldForm = Held<Row, Fields>;
  const { collection, fieldsOf, valuesOf, onClose } = options;
  const { t } = useTranslation();
  const navigation = useNavigation();
  const isStillOpen = useStillOpen();
  const record = useStore((state) => recordIn(state, collection, options.id));
  const areRecordsLoaded = useStore((state) => state.areRecordsLoaded);

  const isReady = areRecordsLoaded && (options.id === undefined || record !== undefined);
  const open = (): HeldForm => {
    const fields = fieldsOf(record);
    return {
      isReady,
      id: record?.id ?? generateId(),
      shown: record,
      fieldsBefore: fields,
      fields,
    };
  };
  const [held, setHeld] = useState(open);
  if (isReady && !held.isReady) setHeld(open());

  const [isSaving, setIsSaving] = useState(false);
  // Two quick taps see the same `isSaving`.
  const hasBegun = useRef(false);
  const { isDirty, mayLeave } = useUnsavedChangesGuard({
    values: options.measureOf?.(held.fields) ?? held.fields,
    ready: held.isReady,
    isSaving,
    texts: options.leavingTexts,
    onDiscard: options.onDiscard,
  });

  const editOf = (form: HeldForm, userId: string): RecordEdit<Row, Values> => {
    const { id, shown, fields, fieldsBefore, inherited } = form;
    const values = valuesOf(fields);
    if (!shown) return { id, userId, changes: { ...inherited, ...values } };
    const changes = changedFields(values, valuesOf(fieldsBefore));
    return { id, userId, shown, changes };
  };

  const write = async (form: HeldForm, userId: string): Promise<string> => {
    try {
      const isGone = form.shown && !recordIn(useStore.getState(), collection, form.id);
      if (isGone && !options.savesWithoutRecord) throw new RecordGone();
      await options.save(editOf(form, userId), form.fields, form.shown && form.fieldsBefore);
      return form.id;
    } catch (error) {
      const { shown, fields } = form;
      if (!(error instanceof RecordGone) || !shown) throw error;
      const isAllowed = mayBeMadeAnew(useStore.getState(), collection, shown);
      if (!isAllowed || options.canEdit?.(undefined) === false) throw error;
      const anew: HeldForm = {
        ...form,
        // The server refuses a deleted one.
        id: generateId(),
        shown: undefined,
        inherited: { ...contentOf(shown), ...continuing(collection, shown, userId) },
        fields: options.withNewIds?.(fields) ?? fields,
      };
      setHeld(anew);
      return write(anew, userId);
    }
  };

  const finish = (id: string) => {
    if (!isStillOpen()) return;
    if (options.onSaved) options.onSaved(id);
    else if (onClose) onClose();
    else navigation.goBack();
  };

  const refuse = (reason: string) => {
    haptics.warning();
    tellFailure(reason);
  };

  const save = async () => {
    if (hasBegun.current) return;
    const problem = options.problemIn?.(held.fields);
    if (problem) {
      focusMissingField();
      return refuse(problem);
    }
    const userId = useStore.getState().user?.id;
    if (!userId) return refuse(t('auth.sessionExpired'));
    // The route may have been given another id since the form was opened.
    const stored = recordIn(useStore.getState(), collection, held.id);
    const isGone = held.shown && !stored;
    if (!isGone && options.canEdit?.(stored) === false) return refuse(t('common.noEditPermission'));

    hasBegun.current = true;
    if ((await options.askToSave?.(editOf(held, userId), held.fields)) === false) {
      hasBegun.current = false;
      return;
    }
    setIsSaving(true);
    try {
      const id = await write(held, userId);
      haptics.success();
      // Still saving, so that nothing asks about unsaved changes.
      finish(id);
    } catch (error) {
      logger.error(`[useRecordForm] Failed to save in ${collection}:`, error);
      hasBegun.current = false;
      setIsSaving(false);
      haptics.error();
      tellFailure(reasonOf(error));
    }
  };
  const reasonOf = (error: unknown) => {
    if (error instanceof RecordGone && options.goneText) return options.goneText;
    return whyFailed(error, options.failureText ?? 'common.saveFailed');
  };

  const close = async () => {
    // A screen's guard asks by itself.
    if (!onClose) navigation.goBack();
    else if (await mayLeave()) onClose();
  };

  /** A function gets the fields as they are by then, whichever rendering it was made in. */
  const change = (changes: Partial<Fields> | ((fields: Fields) => Partial<Fields>)) =>
    setHeld((form) => {
      const changed = typeof changes === 'function' ? changes(form.fields) : changes;
      return { ...form, fields: { ...form.fields, ...changed } };
    });
  /**
   * Goes on with what was left half-written. A new record keeps its id, since it may have been sent, and an edit the
   * record as it was shown then: others may have changed it since.
   */
  const resume = ({ fields, ...left }: Partial<LeftForm<Row, Fields>>) =>
    setHeld((form) => ({ ...form, ...left, fields: { ...form.fields, ...fields } }));
  /** For a `FormField`. */
  const text = (name: TextName<Fields>) => ({
    value: held.fields[name] as string,
    onChangeText: (value: string) => change({ [name]: value } as Partial<Fields>),
  });
  const { fields, fieldsBefore, shown } = held;
  /** For a `FormModal`. */
  const modal = { onClose: close, onSave: save, isLoading: isSaving };
  return {
    id: held.id,
    isReady: held.isReady,
    isDirty,
    fields,
    fieldsBefore,
    shown,
    change,
    resume,
    text,
    save,
    isSaving,
    close,
    modal,
  };
}

type TextName<Fields> = {
  [Name in keyof Fields]: Fields[Name] extends string ? Name : never;
}[keyof Fields];

function recordIn<Name extends RecordCollection>(state: AppState, collection: Name, id?: string) {
  const rows = state[storeField(collection)] as readonly { id: string }[];
  return rowsBy(rows, 'id', id)[0] as RecordOf<Name> | undefined;
}

import IconClock from '@tabler/icons-react-native/IconClock';
import IconFlag from '@tabler/icons-react-native/IconFlag';
import IconHash from '@tabler/icons-react-native/IconHash';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { changedFields } from '@/data/storage/recordEdit';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { TextKey } from '@/i18n/textKey';
import { finishTimeMsToString } from '@/shared/durations';
import { ActionButton } from '@/ui/components/ActionButton';
import { clockTyping, FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { changeEntry, type EntryDetails } from '../commands';
import { FinishTimeField } from '../FinishTimeField';
import type { EventAthlete } from '../model/eventAthlete';
import { isNoFinishTime, parseFinishTime } from '../model/finishTime';
import {
  formatStartClock,
  parseTypedClock,
  startClockFromPicker,
  startClockText,
} from '../model/startClock';
import { useSharedBib } from '../sharedBib';
import { mayEditEvent } from '../useEventAccess';
import type { EntryDialog } from './rosterActions';

interface Props {
  entry: EventAthlete;
  onClose: () => void;
}

interface EntryFormOptions<Fields> {
  fieldsOf: (entry: EventAthlete | undefined) => Fields;
  valuesOf: (fields: Fields) => EntryDetails;
  problemIn?: (fields: Fields) => string | false;
  /** What is written, where it isn't just what the user changed. */
  changesOf?: (fields: Fields, shown: EventAthlete) => EntryDetails;
  /** When the entry is gone. */
  failure: TextKey;
}

function useEntryForm<Fields extends object>(
  { entry, onClose }: Props,
  { failure, changesOf, ...options }: EntryFormOptions<Fields>,
) {
  const { t } = useTranslation();
  return useRecordForm({
    collection: 'eventAthletes',
    id: entry.id,
    savesWithoutRecord: true,
    canEdit: () => mayEditEvent(entry.event_id),
    save: ({ shown = entry, changes }, fields) =>
      changeEntry(shown, changesOf ? changesOf(fields, shown) : changes),
    goneText: t(failure),
    onClose,
    ...options,
  });
}

/** In a hurry, a neighbour's row is soon pressed: the dialog says whose bib or time it is. */
function Fields({ entry, children }: { entry: EventAthlete; children: ReactNode }) {
  const styles = useStyles();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', entry.athlete_id)[0]);
  return (
    <View style={styles.fields}>
      {athlete && <Text style={styles.name}>{athleteName(athlete)}</Text>}
      {children}
    </View>
  );
}

function BibModal(props: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { fields, text, ...form } = useEntryForm(props, {
    fieldsOf: (entry) => ({ bib: entry?.bib_number ?? '' }),
    valuesOf: ({ bib }) => ({ bib_number: bib }),
    failure: 'events.saveBibFailed',
  });
  const sharedBib = useSharedBib(props.entry, fields.bib);
  return (
    <FormModal
      visible
      narrow
      title={t('events.setBib')}
      icon={<IconHash color={colors.textAccent} />}
      {...form.modal}
      saveDisabled={fields.bib === ''}
    >
      <Fields entry={props.entry}>
        <FormField
          autoFocus
          label={t('events.enterBibNumber')}
          inputMode="numeric"
          returnKeyType="done"
          isDoubtful
          hint={sharedBib}
          onSubmitEditing={fields.bib === '' ? undefined : form.save}
          {...text('bib')}
        />
      </Fields>
    </FormModal>
  );
}

function StartTimeModal(props: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { fields, change, text, ...form } = useEntryForm(props, {
    fieldsOf: (entry) => ({
      // Whoever notes a start at the range means the one that is just happening.
      time: formatStartClock(entry?.start_time || startClockFromPicker(new Date(), null)),
    }),
    valuesOf: startTimeOf,
    problemIn: ({ time }) =>
      time.trim() !== '' && parseTypedClock(time) === null && t('events.invalidStartTime'),
    changesOf: (fields, { start_time }) => {
      const before = startTimeOf({ time: start_time ?? '' });
      return changedFields(startTimeOf(fields), before);
    },
    failure: 'events.saveStartTimeFailed',
  });
  return (
    <FormModal
      visible
      narrow
      title={t('events.startTime')}
      icon={<IconClock color={colors.textAccent} />}
      {...form.modal}
    >
      <Fields entry={props.entry}>
        <FormField
          autoFocus
          selectTextOnFocus
          label={t('events.startTime')}
          placeholder={t('events.startTimePlaceholder')}
          hint={t('events.startTimeHint')}
          {...clockTyping}
          returnKeyType="done"
          onSubmitEditing={form.save}
          {...text('time')}
        />
        {fields.time !== '' && (
          <ActionButton
            look="quiet"
            label={t('events.clearStartTime')}
            onPress={() => change({ time: '' })}
          />
        )}
      </Fields>
    </FormModal>
  );
}

function startTimeOf({ time }: { time: string }) {
  const clock = parseTypedClock(time);
  return { start_time: clock && startClockText(clock) };
}

function FinishTimeModal(props: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { text, ...form } = useEntryForm(props, {
    fieldsOf: (entry) => ({ time: finishTimeMsToString(entry?.finish_time_ms) }),
    // Only a changed text is written, so that an untouched time keeps what the field can't show.
    valuesOf: ({ time }) => ({ finish_time_ms: parseFinishTime(time) }),
    problemIn: ({ time }) => isNoFinishTime(time) && t('events.invalidFinishTime'),
    failure: 'events.saveFinishTimeFailed',
  });
  return (
    <FormModal
      visible
      narrow
      title={t('events.finishTime')}
      icon={<IconFlag color={colors.textAccent} />}
      {...form.modal}
    >
      <Fields entry={props.entry}>
        <FinishTimeField
          autoFocus
          hint={t('events.finishTimeHint')}
          returnKeyType="done"
          onSubmitEditing={form.save}
          {...text('time')}
        />
      </Fields>
    </FormModal>
  );
}

const modals = { bib: BibModal, startTime: StartTimeModal, finishTime: FinishTimeModal };

/** One thing noted of an entry; there only while it is open. */
export function EntryModal({ dialog, ...props }: Props & { dialog: EntryDialog }) {
  const Modal = modals[dialog];
  return <Modal {...props} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fields: { gap: spacing.md },
    name: { ...typography.h3, color: colors.text },
  }),
);

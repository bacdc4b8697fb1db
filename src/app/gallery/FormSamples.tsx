/*
 * Opens forms, screens, a sheet and dialogs from a column of buttons. One state value names the
 * modal that is shown, so at most one of the six is open at a time. Dialogs are separate from that
 * state: they are requested through confirm and showDialog, and some of their results end up in a
 * line of text under the buttons. Nothing typed or deleted here reaches stored data.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { confirm, showDialog } from '@/shared/dialogs';
import { AppModal } from '@/ui/components/AppModal';
import { FormModal } from '@/ui/components/FormModal';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { CheckIcon, PlusIcon } from '@/ui/icons/actionIcons';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SampleButton } from './SampleButton';

/**
 * One name for each modal below, whose visible prop compares against it. A new modal needs a name
 * here, a button that sets it and a matching comparison.
 */
type Sample = 'form' | 'narrow' | 'saving' | 'list' | 'screen' | 'sheet';

export function FormSamples() {
  const styles = useStyles();
  const colors = useColors();
  // Null means that no modal is open. Setting another name closes the previous modal in the same
  // update.
  const [shown, setShown] = useState<Sample | null>(null);
  // Holds the last outcome from the delete question or the photo choice, and keeps it until
  // another one replaces it.
  const [answer, setAnswer] = useState('');
  const close = () => setShown(null);

  // Used as onClose of the full form, so leaving it asks first. No edits are tracked, so the
  // question comes even when nothing was typed. The form stays visible while the answer is
  // awaited, which means the dialog has to show above an open modal.
  const discard = async () => {
    const isSure = await confirm({
      title: 'Unsaved Changes',
      message: 'You have unsaved changes. Are you sure you want to leave?',
      cancelText: 'Stay',
      confirmText: 'Discard Changes',
      isDestructive: true,
    });
    // Staying leaves shown at 'form', so the form is still there with whatever was typed.
    if (isSure) close();
  };
  // Serves both the "Question" button and the form's delete action. It changes the answer text and
  // does not close the form, so from there the result is seen once the form is gone.
  const remove = async () => {
    const isSure = await confirm({
      title: 'Delete Entry',
      message: 'Are you sure you want to delete this diary entry?',
      confirmText: 'Delete',
      isDestructive: true,
    });
    setAnswer(isSure ? 'Deleted' : 'Kept');
  };

  return (
    <View style={styles.samples}>
      <SampleButton label="Form" onPress={() => setShown('form')} />
      <SampleButton label="Narrow form without save" onPress={() => setShown('narrow')} />
      <SampleButton label="Form while saving" onPress={() => setShown('saving')} />
      <SampleButton label="Screen with a list" onPress={() => setShown('list')} />
      <SampleButton label="Screen that scrolls" onPress={() => setShown('screen')} />
      <SampleButton label="Sheet" onPress={() => setShown('sheet')} />
      <SampleButton label="Question" onPress={remove} />
      <SampleButton
        label="Long labels"
        onPress={() =>
          confirm({
            title: 'Nicht gespeicherte Änderungen',
            message: 'Sie haben nicht gespeicherte Änderungen. Möchten Sie wirklich gehen?',
            cancelText: 'Auf der Seite bleiben',
            confirmText: 'Änderungen verwerfen',
            isDestructive: true,
          })
        }
      />
      <SampleButton
        label="Message"
        onPress={() =>
          showDialog({ title: 'Equipment Found', message: 'Race rifle, serial no. 4711' })
        }
      />
      <SampleButton
        label="Choice"
        onPress={() =>
          showDialog({
            title: 'Change Photo',
            buttons: [
              { text: 'Cancel', style: 'cancel' },
              { text: 'Take Photo', onPress: () => setAnswer('Camera') },
              { text: 'Choose from Library', onPress: () => setAnswer('Library') },
            ],
          })
        }
      />
      <SampleButton
        label="Two that must be answered"
        onPress={() => {
          // Neither call is awaited, so the second dialog is requested while the first is still
          // unanswered. This shows how two waiting dialogs are handled, here with both marked
          // mustAnswer.
          showDialog({ title: 'Session Expired', message: LONG_TEXT, mustAnswer: true });
          showDialog({ title: 'Second', mustAnswer: true });
        }}
      />
      <Text style={styles.text}>{answer}</Text>

      <FormModal
        visible={shown === 'form'}
        title="Shooting session at Ruhpolding"
        icon={<ShootingIcon color={colors.textAccent} />}
        onClose={discard}
        onSave={close}
        onDelete={remove}
        footer={<Text style={styles.text}>60 shots, 52 hits</Text>}
      >
        <Fields />
      </FormModal>
      <FormModal
        visible={shown === 'narrow'}
        title="Select athlete"
        onClose={close}
        hideSave
        narrow
      >
        <Fields />
      </FormModal>
      <FormModal visible={shown === 'saving'} title="Edit" onClose={close} isLoading>
        <Fields />
      </FormModal>
      <AppModal visible={shown === 'list'} onClose={close}>
        <ListScreen onBack={close} />
      </AppModal>
      <AppModal visible={shown === 'screen'} onClose={close}>
        <ScreenFrame title="Settings" onBack={close} scrolls>
          <Fields />
        </ScreenFrame>
      </AppModal>
      <AppModal visible={shown === 'sheet'} onClose={close} placement="bottom">
        <SampleButton label="Squad readiness" onPress={close} />
        <SampleButton label="Team compliance" onPress={close} />
      </AppModal>
    </View>
  );
}

/**
 * Rows are numbered downwards from count: with 8, index 0 gives "Training 8" and index 7 gives
 * "Training 1". Raising count to 9 puts "Training 9" on top and leaves the other names as they
 * were. The names are also the keys, so existing rows keep their identity.
 */
function ListScreen({ onBack }: { onBack: () => void }) {
  const styles = useStyles();
  const [isRefreshing, setIsRefreshing] = useState(false);
  const [count, setCount] = useState(8);
  return (
    <ScreenFrame
      title="Diary"
      subtitle="Johannes Kühn"
      onBack={onBack}
      actions={
        <>
          <HeaderButton
            Icon={PlusIcon}
            label="Add"
            onPress={() => setCount((before) => before + 1)}
          />
          <HeaderButton isBusy Icon={CheckIcon} label="Save" onPress={onBack} />
        </>
      }
    >
      <RefreshableList
        data={Array.from({ length: count }, (_, index) => `Training ${count - index}`)}
        keyExtractor={(name) => name}
        renderItem={({ item }) => <Text style={styles.row}>{item}</Text>}
        refreshing={isRefreshing}
        onRefresh={() => {
          // Set before the timer starts, so the list shows it is refreshing for the whole
          // simulated second.
          setIsRefreshing(true);
          setTimeout(() => {
            setIsRefreshing(false);
            // Works from the current count because a second has passed since the pull. If Add was
            // pressed meanwhile, 8 has become 9 and this makes it 10; adding to the 8 seen at the
            // pull would lose a row.
            setCount((before) => before + 1);
          }, 1000);
        }}
      />
    </ScreenFrame>
  );
}

/**
 * Focus goes to index 1, "Place", rather than the first field, so the effect of focusing a field
 * further down can be seen. The inputs have neither value nor change handler: they keep their own
 * text, and the surrounding forms never read it.
 */
function Fields() {
  const styles = useStyles();
  return (
    <View style={styles.samples}>
      {['Name', 'Place', 'Weather', 'Wind', 'Notes'].map((name, index) => (
        <TextInput key={name} aria-label={name} autoFocus={index === 1} style={styles.input} />
      ))}
    </View>
  );
}

/**
 * The two line breaks produce an empty line, so the dialog is tried with a message of two
 * paragraphs.
 */
const LONG_TEXT =
  'Your session has expired. You have 3 unsaved change(s) that will be synced after you log in again.\n\nPlease log in to continue.';

/**
 * The samples style spaces both the button column and the fields. List rows carry their own bottom
 * margin instead, as they are not children of that column.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    text: { ...typography.body, color: colors.text },
    row: {
      ...typography.body,
      marginBottom: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      color: colors.text,
      backgroundColor: colors.surface,
    },
    input: {
      ...typography.body,
      minHeight: 48,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.border,
      color: colors.text,
      backgroundColor: colors.surface,
    },
  }),
);

import { useId, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { answerDialog, type Dialog, type DialogButton, useDialogs } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActionButton } from './ActionButton';
import { AppModal } from './AppModal';
import { TickRow } from './TickRow';

/** Shows what `showDialog` and `confirm` ask for; mounted once, beside the navigator. */
export function DialogHost() {
  const dialog = useDialogs((dialogs) => dialogs[0]);
  // A modal of its own for each, so that it lies above a form that opened in between.
  return dialog ? <OpenDialog key={dialog.id} dialog={dialog} /> : null;
}

function OpenDialog({ dialog }: { dialog: Dialog }) {
  const styles = useStyles();
  const { title, message, options = [], buttons, wayOut } = dialog;
  const messageId = useId();
  const [ticked, setTicked] = useState(() =>
    options.flatMap(({ key, isOff }) => (isOff ? [] : key)),
  );
  const toggle = (key: string) =>
    setTicked((keys) =>
      keys.includes(key) ? keys.filter((each) => each !== key) : [...keys, key],
    );
  // A question has a message, a menu none.
  const isMenu = !message;
  const isList = buttons.length > (isMenu ? 1 : 2);
  const answers = (isList ? cancelLast(buttons) : buttons).map((button, index) => (
    // Two athletes to choose from may have the same name.
    <View key={index} style={!isList && styles.buttonInRow}>
      <ActionButton
        ref={button === (wayOut ?? buttons[0]) ? takeFocus : undefined}
        look={isMenu ? lookInMenu(button, buttons) : lookOf(button, buttons)}
        label={button.text}
        onPress={() => {
          if (button.style === 'destructive') haptics.warning();
          answerDialog(dialog, button, ticked);
        }}
      />
    </View>
  ));
  return (
    <AppModal
      visible
      placement="center"
      label={title}
      messageId={messageId}
      onClose={wayOut && (() => answerDialog(dialog, wayOut))}
    >
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {(message || options.length > 0) && (
        <ScrollView style={styles.content}>
          {message ? (
            <Text selectable id={messageId} style={styles.message}>
              {message}
            </Text>
          ) : null}
          {options.map(({ key, label }) => (
            <TickRow
              key={key}
              label={label}
              isOn={ticked.includes(key)}
              onPress={() => toggle(key)}
            />
          ))}
        </ScrollView>
      )}
      {isMenu ? (
        <ScrollView style={styles.menu} contentContainerStyle={[styles.list, styles.menuContent]}>
          {answers}
        </ScrollView>
      ) : (
        <View style={isList ? styles.list : styles.row}>{answers}</View>
      )}
    </AppModal>
  );
}

function cancelLast(buttons: DialogButton[]) {
  return [...buttons].sort((a, b) => Number(a.style === 'cancel') - Number(b.style === 'cancel'));
}

/** The accent marks the one thing to do; among several choices none stands out. */
function lookOf({ style = 'default' }: DialogButton, buttons: DialogButton[]) {
  const choices = buttons.filter((button) => (button.style ?? 'default') === 'default');
  return style === 'default' && choices.length > 1 ? 'choice' : looks[style];
}

/** No choice stands out, not even a single one beside "Delete". */
function lookInMenu(button: DialogButton, buttons: DialogButton[]) {
  if (button.style === 'destructive') return 'remove';
  const look = lookOf(button, buttons);
  return look === 'primary' && buttons.length > 1 ? 'choice' : look;
}

const looks = { default: 'primary', cancel: 'plain', destructive: 'danger' } as const;

/** In a browser, so that Enter gives the harmless answer. A long menu still begins with its first choice. */
function takeFocus(button: { focus(options?: FocusOptions): void } | null) {
  button?.focus({ preventScroll: true });
}

const FOCUS_ROOM = 4;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.h3, color: colors.text },
    content: { flexGrow: 0 },
    // Higher than a phone that lies on its side. The line around the focus needs room in it.
    menu: { flexGrow: 0, margin: -FOCUS_ROOM },
    menuContent: { padding: FOCUS_ROOM },
    message: { ...typography.body, lineHeight: 23, color: colors.textSecondary },
    // Two labels too long for one row go below each other, the first one lower.
    row: { flexDirection: 'row', flexWrap: 'wrap-reverse', gap: spacing.sm, marginTop: spacing.sm },
    list: { gap: spacing.sm, marginTop: spacing.sm },
    buttonInRow: { flexGrow: 1, minWidth: '48%' },
  }),
);

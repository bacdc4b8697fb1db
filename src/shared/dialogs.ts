import { create } from 'zustand';
import { i18n } from '@/i18n';

export interface DialogButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  /** With the ticked options, where the dialog has some. */
  onPress?: (ticked: string[]) => void;
}

interface DialogOption {
  key: string;
  label: string;
  /** Not ticked at first. */
  isOff?: boolean;
}

interface DialogOptions {
  title: string;
  message?: string;
  /** To tick. */
  options?: readonly DialogOption[];
  /** A single "OK" when there are none. */
  buttons?: DialogButton[];
  /** Only a button closes it: neither going back nor a tap outside. */
  mustAnswer?: boolean;
}

export interface Dialog {
  id: number;
  title: string;
  message?: string;
  options?: readonly DialogOption[];
  buttons: DialogButton[];
  /** What going back or a tap outside presses. */
  wayOut?: DialogButton;
}

/** The dialogs asked for and not yet answered; the first is on the screen. */
export const useDialogs = create<Dialog[]>(() => []);

let lastId = 0;

/** From screens and services alike. Dialogs asked for meanwhile wait for their turn. */
export function showDialog(asked: DialogOptions): void {
  const { title, message, options, buttons, mustAnswer } = asked;
  const choices = buttons?.length ? buttons : [{ text: i18n.t('common.ok') }];
  const harmless =
    choices.find((button) => button.style === 'cancel') ??
    (choices.length === 1 ? choices[0] : undefined);
  lastId += 1;
  const dialog: Dialog = {
    id: lastId,
    title,
    message,
    options,
    buttons: choices,
    wayOut: mustAnswer ? undefined : harmless,
  };
  useDialogs.setState((dialogs) => [...dialogs, dialog], true);
}

export const tellFailure = (message: string): void =>
  showDialog({ title: i18n.t('common.error'), message });

export const tellSuccess = (message: string): void =>
  showDialog({ title: i18n.t('common.success'), message });

/** Whether the user agreed. */
export function confirm(question: {
  title: string;
  /** Names the record, where the message doesn't. */
  about?: string;
  message?: string;
  confirmText: string;
  cancelText?: string;
  isDestructive?: boolean;
}): Promise<boolean> {
  const { title, about, confirmText, isDestructive } = question;
  const message = [about, question.message].filter(Boolean).join('\n');
  const cancelText = question.cancelText ?? i18n.t('common.cancel');
  return new Promise((resolve) => {
    showDialog({
      title,
      message,
      buttons: [
        { text: cancelText, style: 'cancel', onPress: () => resolve(false) },
        {
          text: confirmText,
          style: isDestructive ? 'destructive' : 'default',
          onPress: () => resolve(true),
        },
      ],
    });
  });
}

/** The keys of what the user left ticked; null when they refused. */
export function chooseSeveral(
  question: Required<Pick<DialogOptions, 'title' | 'message' | 'options'>> & {
    confirmText: string;
    cancelText: string;
  },
): Promise<string[] | null> {
  const { confirmText, cancelText, ...dialog } = question;
  return new Promise((resolve) => {
    showDialog({
      ...dialog,
      buttons: [
        { text: cancelText, style: 'cancel', onPress: () => resolve(null) },
        { text: confirmText, onPress: resolve },
      ],
    });
  });
}

/** Unanswered: they belong to a user who is signed in no longer, and may tell of their records. */
export function dropDialogs(): void {
  useDialogs.setState([], true);
}

/** A second tap on a dialog that is already going has no effect. */
export function answerDialog(dialog: Dialog, button: DialogButton, ticked: string[] = []): void {
  if (!useDialogs.getState().includes(dialog)) return;
  useDialogs.setState((dialogs) => dialogs.filter((other) => other !== dialog), true);
  button.onPress?.(ticked);
}

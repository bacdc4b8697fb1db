import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { confirm } from '@/shared/dialogs';
import { useReloadGuard } from './useReloadGuard';

/** The values that a screen had when it was first ready stay the measure for as long as it is open. */
export function resolveDirtyState(baseline: string | null, current: string, ready: boolean) {
  if (!ready) return { baseline, isDirty: false };
  return { baseline: baseline ?? current, isDirty: baseline !== null && baseline !== current };
}

/** In place of the usual words of the question. */
export interface LeavingTexts {
  title: string;
  message: string;
  cancelText: string;
  confirmText: string;
}

interface Options {
  /** All that the user can edit on the screen; compared as JSON. */
  values: object;
  /** Once the values hold what the screen has loaded. */
  ready?: boolean;
  /** A save may close the screen. */
  isSaving?: boolean;
  texts?: LeavingTexts;
  /** The user gives the edits up. */
  onDiscard?: () => void;
}

/**
 * Asks before the user leaves a screen with edits that are not saved. Whatever else closes a form on
 * it, like the button of its dialog, asks `mayLeave`.
 */
export function useUnsavedChangesGuard(options: Options) {
  const { values, ready = true, isSaving = false, texts, onDiscard } = options;
  const { t } = useTranslation();
  const navigation = useNavigation();
  const isAsking = useRef(false);
  const [held, setHeld] = useState<string | null>(null);
  const { baseline, isDirty } = resolveDirtyState(held, JSON.stringify(values), ready);
  if (baseline !== held) setHeld(baseline);

  const mayLeave = async (): Promise<boolean> => {
    if (!isDirty || isSaving) return true;
    // A browser's back button can be pressed again while the question is there.
    if (isAsking.current) return false;
    isAsking.current = true;
    const isSure = await confirm({
      title: t('common.unsavedChanges'),
      message: t('common.unsavedChangesMessage'),
      cancelText: t('common.stayOnPage'),
      confirmText: t('common.discardChanges'),
      ...texts,
      isDestructive: true,
    });
    isAsking.current = false;
    if (isSure) onDiscard?.();
    return isSure;
  };
  usePreventRemove(isDirty && !isSaving, async ({ data }) => {
    if (await mayLeave()) navigation.dispatch(data.action);
  });

  useReloadGuard(isDirty);
  return { isDirty, mayLeave };
}

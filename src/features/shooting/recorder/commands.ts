import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { ZeroingPlace } from '@/features/events/model/zeroingBoard';
import { i18n } from '@/i18n';
import { confirm, showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { orTell } from '@/ui/orTell';
import type { SwitchBehavior } from './displaySettings';
import type { Recorder } from './engine/Recorder';
import { isBoutOver, isOfToday, isRecorded, type RecorderTarget } from './engine/recorderTarget';
import type { TargetBook } from './engine/TargetBook';
import { canRecordForAthlete, offeredAthletes } from './recordingRights';

// What a coach asks the recorder for, with the questions that belong to it.

const DELETE_FAILED = '[ShootingSession] Failed to delete session:';

/** Saves all, or asks what to do about what can't be saved. Answers whether the list may go. */
export async function settleUnsaved(book: TargetBook): Promise<boolean> {
  if (await book.saveImmediately()) return true;
  logger.error('[ShootingSession] Refusing to let go of targets that did not save');
  const { t } = i18n;
  return new Promise((resolve) => {
    showDialog({
      title: t('shooting.saveFailed'),
      message: t('common.saveError'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel', onPress: () => resolve(false) },
        {
          text: t('common.retry'),
          onPress: () => {
            resolve(false);
            void book.saveImmediately();
          },
        },
        {
          text: t('common.discard'),
          style: 'destructive',
          onPress: () => {
            book.discardEdits();
            resolve(true);
          },
        },
      ],
    });
  });
}

/** Whether the two athletes side by side may go. */
export async function settlePanes(recorder: Recorder): Promise<boolean> {
  for (const pane of recorder.panes) if (!(await settleUnsaved(pane))) return false;
  return true;
}

/** Whether the screen may close. */
export async function mayLeave(recorder: Recorder): Promise<boolean> {
  if (!(await settlePanes(recorder))) return false;
  const { athleteId, targets } = recorder.state.getState();
  if (athleteId !== null || !targets.some(isRecorded)) return settleUnsaved(recorder);
  const { t } = i18n;
  const isGivenUp = await confirm({
    title: t('shooting.unsavedShots'),
    message: t('shooting.shotsWillBeLost'),
    confirmText: t('common.discard'),
    isDestructive: true,
  });
  if (isGivenUp) await recorder.forgetUnassigned();
  return isGivenUp;
}

export function askToRetrySave(book: TargetBook): void {
  const { t } = i18n;
  showDialog({
    title: t('shooting.saveFailed'),
    message: t('common.saveError'),
    buttons: [
      { text: t('common.cancel'), style: 'cancel' },
      { text: t('common.retry'), onPress: () => void book.saveImmediately() },
    ],
  });
}

/**
 * Of a type or stance. Once a bout is over, many press "Standing" for the next one before "+", and would turn the misses
 * of this one into hits unseen.
 */
export function pressChoice(book: TargetBook, name: string, choose: () => void): void {
  if (!isBoutOver(book.current) || !isOfToday(book.current)) {
    choose();
    return;
  }
  const { t } = i18n;
  const chooseForNext = () => {
    book.addTarget();
    choose();
  };
  showDialog({
    title: name,
    buttons: [
      { text: t('shooting.nextBout'), onPress: chooseForNext },
      { text: t('shooting.thisBout'), onPress: choose },
      { text: t('common.cancel'), style: 'cancel' },
    ],
  });
}

/** From the picker. */
export function requestAthlete(recorder: Recorder, athleteId: string): void {
  const { athleteId: before } = recorder.state.getState();
  if (athleteId === before) return;
  if (before === null || !recorder.hasRecording || recorder.isReadOnly()) {
    recorder.switchAthlete(athleteId, 'switch');
    return;
  }
  const { t } = i18n;
  const athlete = rowsBy(useStore.getState().athletes, 'id', athleteId)[0];
  const name = athlete && athleteName(athlete);
  askWhatToDo(recorder.options.getState().settings.athleteSwitchBehavior, {
    title: t('shooting.changeAthleteTitle'),
    message: name
      ? t('shooting.changeAthleteMessage', { name })
      : t('shooting.changeAthleteMessageGeneric'),
    reassign: t('shooting.changeAthleteReassign'),
    view: t('shooting.changeAthleteViewOnly'),
    answer: (behavior) => recorder.switchAthlete(athleteId, behavior),
  });
}

/** From side by side back to one of the two. */
export async function goOnWith(recorder: Recorder, athleteId: string): Promise<void> {
  const { athleteId: before, targets } = recorder.state.getState();
  if (before !== null) {
    recorder.showAthlete(athleteId);
    return;
  }
  const athlete = rowsBy(useStore.getState().athletes, 'id', athleteId)[0];
  const { t } = i18n;
  const isTheirs =
    !targets.some(isRecorded) ||
    (await confirm({
      title: t('shooting.unassignedTitle'),
      message: t('shooting.unassignedMessage', { name: athlete ? athleteName(athlete) : '' }),
      confirmText: t('common.yes'),
      cancelText: t('common.no'),
    }));
  if (isTheirs) recorder.switchAthlete(athleteId, 'switch');
}

export function requestEvent(recorder: Recorder, eventId: string): void {
  const { athleteId, eventId: before } = recorder.state.getState();
  if (eventId === before) return;
  const records = useStore.getState();
  const mayMove = !recorder.isReadOnly(records) && canRecordForAthlete(records, athleteId, eventId);
  // What has no athlete yet goes along.
  if (athleteId === null || !recorder.hasRecording || !mayMove) {
    recorder.switchEvent(eventId, 'switch');
    return;
  }
  const { t } = i18n;
  askWhatToDo(recorder.options.getState().settings.eventSwitchBehavior, {
    title: t('shooting.changeEventTitle'),
    message: t('shooting.changeEventMessage'),
    reassign: t('shooting.changeEventReassign'),
    view: t('shooting.changeEventViewOnly'),
    answer: (behavior) => recorder.switchEvent(eventId, behavior),
  });
}

/** The preferred choice comes last; the setting never decides alone. */
function askWhatToDo(
  preferred: SwitchBehavior,
  texts: {
    title: string;
    message: string;
    reassign: string;
    view: string;
    answer: (behavior: SwitchBehavior) => void;
  },
): void {
  const { title, message, answer } = texts;
  const choices = [
    { text: texts.view, onPress: () => answer('switch') },
    { text: texts.reassign, onPress: () => answer('reassign') },
  ];
  if (preferred === 'switch') choices.reverse();
  const cancel = { text: i18n.t('common.cancel'), style: 'cancel' as const };
  showDialog({ title, message, buttons: [cancel, ...choices] });
}

/** At once: the athlete's own shootings, or for the first athlete what was recorded already. */
export function pressAthleteTab(recorder: Recorder, athleteId: string): void {
  recorder.switchAthlete(athleteId, 'switch');
}

export function pressZeroingCell(recorder: Recorder, athleteId: string, place: ZeroingPlace): void {
  const { athleteId: before, eventId } = recorder.state.getState();
  if (athleteId === before) return;
  if (!offeredAthletes(useStore.getState(), eventId).some(({ id }) => id === athleteId)) {
    logger.warn(
      '[ShootingSession] Ignoring zeroing cell for an athlete not on this event:',
      athleteId,
    );
    return;
  }
  pressAthleteTab(recorder, athleteId);
  if (recorder.state.getState().athleteId === athleteId) recorder.showZeroingPlace(place);
}

export async function askToRemoveTarget(recorder: Recorder, target: RecorderTarget) {
  const { t } = i18n;
  if (recorder.state.getState().targets.length <= 1) {
    showDialog({ title: t('shooting.cannotRemove'), message: t('shooting.lastTargetWarning') });
    return;
  }
  const { length } = target.shots;
  const isSure = await confirm({
    title: t('shooting.removeTarget'),
    message:
      length > 0
        ? t('shooting.removeTargetConfirmWithShots', { count: length })
        : t('shooting.removeTargetConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (isSure)
    await orTell(DELETE_FAILED, 'common.deleteFailed', () => recorder.removeTarget(target));
}

export async function askToRemoveLap(book: TargetBook, index: number): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('shooting.removeSplit'),
    message: t('shooting.removeSplitConfirm', { number: index + 1 }),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (isSure) book.removeLap(index);
}

/** Answers whether the shooting is gone. */
export async function askToDeleteShooting(recorder: Recorder): Promise<boolean> {
  const { t } = i18n;
  const { sessionId } = recorder.current;
  const isSure = await confirm({
    title: t('shooting.deleteShooting'),
    message: t('shooting.deleteShootingConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  return (
    isSure && orTell(DELETE_FAILED, 'common.deleteFailed', () => recorder.deleteSession(sessionId))
  );
}

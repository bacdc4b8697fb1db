import type { NavigationProp } from '@react-navigation/native';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import type { Event } from '../model/event';
import type { EventAthlete } from '../model/eventAthlete';
import { askToRemove, toggleFinished } from './rosterCommands';

/** What of an entry is edited in a dialog of its own. */
export type EntryDialog = 'bib' | 'startTime' | 'finishTime';

export type RosterActions = ReturnType<typeof rosterActions>;

interface Options {
  navigation: NavigationProp<ScreenRoutes>;
  event: Pick<Event, 'id' | 'event_type' | 'is_derived'>;
  canEdit: boolean;
  edit: (dialog: EntryDialog, entry: EventAthlete) => void;
}

/** What the rows of an event's roster do. */
export function rosterActions({ navigation, event, canEdit, edit }: Options) {
  const record = (athleteId: string) =>
    navigation.navigate('ShootingSession', {
      athleteId,
      eventId: event.id,
      sessionType: event.event_type === 'competition' ? 'race' : 'training',
    });
  const openAthlete = (athleteId: string) =>
    navigation.navigate('EventAthleteDetail', { eventId: event.id, athleteId });
  const remove = (entry: EventAthlete, name: string) => void askToRemove(entry, name);
  /** All that a swipe shows, for whoever doesn't swipe. */
  const offer = (entry: EventAthlete, name: string) => {
    const { t } = i18n;
    showDialog({
      title: name,
      buttons: [
        { text: t('events.finishTime'), onPress: () => edit('finishTime', entry) },
        {
          text: t(entry.is_finished ? 'events.unfinished' : 'events.finished'),
          onPress: () => void toggleFinished(entry),
        },
        { text: t('events.startTime'), onPress: () => edit('startTime', entry) },
        { text: t('events.setBib'), onPress: () => edit('bib', entry) },
        { text: t('common.remove'), style: 'destructive', onPress: () => remove(entry, name) },
        { text: t('common.cancel'), style: 'cancel' },
      ],
    });
  };
  const open = event.is_derived ? openAthlete : record;
  return {
    open,
    openAthlete,
    record,
    edit,
    toggleFinished,
    remove,
    offer: canEdit ? offer : undefined,
  };
}

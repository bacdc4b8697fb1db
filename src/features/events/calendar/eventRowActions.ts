import type { NavigationProp } from '@react-navigation/native';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import { askToDeleteEvent } from '../commands';
import type { Event } from '../model/event';
import { eventAccess } from '../model/eventAccess';

export type EventRowActions = ReturnType<typeof eventRowActions>;

/** What the rows of the calendar do, the same functions for all of them. */
export function eventRowActions(navigation: NavigationProp<ScreenRoutes>) {
  const open = ({ id }: Event) => navigation.navigate('EventDetail', { eventId: id });
  const edit = ({ id }: Event) => navigation.navigate('EventForm', { eventId: id });
  const remove = (event: Event) => void askToDeleteEvent(event);
  return {
    open,
    edit,
    remove,
    /** All that can be done with an event that isn't seen through an athlete alone. */
    offer: (event: Event) => {
      const { t } = i18n;
      const { canEdit } = eventAccess(event, useStore.getState().user?.id);
      showDialog({
        title: event.name,
        buttons: [
          ...(canEdit ? [{ text: t('common.edit'), onPress: () => edit(event) }] : []),
          { text: t('events.viewDetails'), onPress: () => open(event) },
          {
            text: t(event.is_shared ? 'common.remove' : 'common.delete'),
            style: 'destructive',
            onPress: () => remove(event),
          },
          { text: t('common.cancel'), style: 'cancel' },
        ],
      });
    },
  };
}

import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { ShareAndEditButtons } from '@/features/sharing/components/ShareAndEditButtons';
import { SharedUsersFold } from '@/features/sharing/components/SharedUsersFold';
import { ShareModal } from '@/features/sharing/components/ShareModal';
import { useItemSharing } from '@/features/sharing/useItemSharing';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useEventAccess } from '../useEventAccess';
import { EventDay } from './EventDay';
import { EventPdfButton } from './EventPdfButton';
import { useSeenEvent } from './useEventDay';
import { useEventSync } from './useEventSync';

/** One event, and everything that a coach does on its day. */
export function EventDetailScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { eventId } = useRoute<RouteProp<ScreenRoutes, 'EventDetail'>>().params;
  const event = useSeenEvent(eventId);
  const access = useEventAccess(event);
  const item = { type: 'event', itemId: eventId, itemName: event?.name ?? '' } as const;
  const sharing = useItemSharing(item, access);
  useEventSync();
  return (
    <ScreenFrame
      title={event?.name}
      onBack={navigation.goBack}
      actions={
        <>
          {event && <EventPdfButton event={event} />}
          <ShareAndEditButtons
            access={access}
            onShare={sharing.onSharePress}
            onEdit={() => navigation.navigate('EventForm', { eventId })}
          />
        </>
      }
    >
      {event ? (
        <EventDay event={event}>
          <SharedUsersFold sectionId="eventDetail.access" {...sharing.fold} />
        </EventDay>
      ) : (
        <EmptyState title={t('events.eventNotFound')} />
      )}
      {sharing.isDialogOpen && <ShareModal {...sharing.dialog} />}
    </ScreenFrame>
  );
}

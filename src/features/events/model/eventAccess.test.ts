import { makeEvent } from '@/testing/factories';
import type { Event } from './event';
import { eventAccess } from './eventAccess';

const ofJana = { user_id: 'jana' };
const ofPetr = { user_id: 'petr', is_shared: true };

test.each<{ what: string; event: Partial<Event>; may: 'own' | 'edit' | 'look' }>([
  { what: 'her own event', event: ofJana, may: 'own' },
  { what: 'an old event without an owner', event: { user_id: undefined }, may: 'own' },
  {
    what: 'a shared event without an owner',
    event: { user_id: undefined, is_shared: true },
    may: 'look',
  },
  { what: 'one to edit', event: { ...ofPetr, shared_permission: 'edit' }, may: 'edit' },
  { what: 'one to view', event: { ...ofPetr, shared_permission: 'view' }, may: 'look' },
  { what: 'one shared without a permission', event: ofPetr, may: 'look' },
  {
    what: 'one seen through an athlete',
    event: { ...ofPetr, is_derived: true, shared_permission: 'edit' },
    may: 'look',
  },
])('$what: $may', ({ event, may }) => {
  const access = eventAccess(makeEvent(event), 'jana');
  expect(access).toEqual({ isOwner: may === 'own', canEdit: may !== 'look' });
});

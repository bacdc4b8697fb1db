import { i18n, showLanguage } from '@/i18n';
import { SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { makeAthlete } from '@/testing/factories';
import { nextGuestName } from './guestNames';

const guest = (firstname: string, guest_event_id = 'race') =>
  makeAthlete({ id: firstname, firstname, lastname: '', is_guest: true, guest_event_id });

test('guests are numbered on, whichever names the others have', () => {
  expect(nextGuestName([], 'race')).toBe('Guest 01');
  const guests = [guest('Guest 01'), guest('gast 3'), guest('Ola'), guest('Guest 40', 'other')];
  expect(nextGuestName(guests, 'race')).toBe('Guest 04');
});

test.each(SUPPORTED_LANGUAGES)(
  'a guest added in "%s" counts in every language',
  async (language) => {
    await showLanguage(language);
    const first = nextGuestName([], 'race');
    await showLanguage('en');
    expect(nextGuestName([guest(first)], 'race')).toBe(`${i18n.t('events.guest')} 02`);
  },
);

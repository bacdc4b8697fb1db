/*
 * Checks that addresses ending in the photo route move to this origin, whatever host they name,
 * while others stay unchanged.
 */
import { photoAddress } from './photoAddress';

const own = `${location.origin}/api/photos/a-B_9`;

test.each([
  { stored: own, loaded: own },
  { stored: 'http://192.168.1.7:3080/api/photos/a-B_9', loaded: own },
  { stored: 'https://stranger.example/x?/api/photos/a-B_9', loaded: own },
  { stored: 'https://club.example/eva.jpg', loaded: 'https://club.example/eva.jpg' },
])('a photo stored as $stored is loaded from $loaded', ({ stored, loaded }) => {
  expect(photoAddress(stored)).toBe(loaded);
});

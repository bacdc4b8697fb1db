import { appPathIn } from './appLinks';

test.each([
  ['https://kestrova.example/invite/aB3', '/invite/aB3'],
  ['kestrova://share/aB3', '/share/aB3'],
  ['kestrova:///share/aB3', '/share/aB3'],
  ['Come and join:\nhttps://kestrova.example/share/aB3 See you', '/share/aB3'],
  ['https://kestrova.example.org/share/aB3', undefined],
  ['AN-7', undefined],
])('"%s" leads to %s', (text, path) => expect(appPathIn(text)).toBe(path));

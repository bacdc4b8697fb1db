import { redactPath, redactSensitive } from './redaction';

test.each([
  [
    { token: 'a', code: null, data: { code: 'b' } },
    { token: '[redacted]', code: null, data: { code: 'b' } },
  ],
  [{ invitation_token: 'a' }, { invitation_token: '[redacted]' }],
  [[{ token: 'a' }], [{ token: 'a' }]],
  [null, null],
])('%j is logged as %j', (value, logged) => {
  expect(redactSensitive(value)).toEqual(logged);
});

test.each([
  ['/athlete-invite/aB3?from=mail', '/athlete-invite/[redacted]?from=mail'],
  [
    'GET "https://host.example/api/share-tokens/aB3"',
    'GET "https://host.example/api/share-tokens/[redacted]"',
  ],
  ['https://host.example/share/aB3', 'https://host.example/share/[redacted]'],
  ['/share-tokens/redeem', '/share-tokens/redeem'],
  ['/athletes/1/connection/invite', '/athletes/1/connection/invite'],
])('%s is logged as %s', (text, logged) => expect(redactPath(text)).toBe(logged));

import { isJsonObject } from './jsonObject';

const SENSITIVE_MEMBERS = [
  'token',
  'invitation_token',
  'two_factor_token',
  'secret',
  'otpauth_url',
  'recovery_codes',
  'code',
  'password',
];

const REDACTED = '[redacted]';

/** A copy of a JSON object that may be logged; nested objects stay as they are. */
export function redactSensitive<T>(value: T): T {
  if (!isJsonObject(value)) return value;
  const held = SENSITIVE_MEMBERS.filter((name) => value[name] != null);
  return { ...value, ...Object.fromEntries(held.map((name) => [name, REDACTED])) };
}

/** Whoever has the token of an invitation or a share can use it, and it stands in the path. */
export function redactPath(text: string): string {
  return text.replace(
    /(\/(?:share|[\w-]*(?:invite|token)s?)\/)(?!redeem\b)[^/?#\s"'<]+/g,
    `$1${REDACTED}`,
  );
}

/** The text of an answer's body, redacted at every depth. */
export function redactBody(body: string): string {
  try {
    const json = JSON.parse(body, (_name, value) => redactSensitive(value));
    return redactPath(JSON.stringify(json));
  } catch {
    return redactPath(body);
  }
}

import { i18n } from '@/i18n';
import { APP_VERSION } from '@/shared/config';
import { toDateString } from '@/shared/days';
import { currentDeviceForm } from '@/shared/deviceForm';

type HeaderTexts = Record<string, string>;

let deviceId = '';
let deviceName = '';

export function setDeviceId(id: string): void {
  deviceId = id;
}

/** Users name their devices; a header takes ASCII only, and `fetch` fails on anything else. */
export function setDeviceName(name: string): void {
  const halfCharacters = /[\ud800-\udfff]/gu;
  deviceName = name.replace(halfCharacters, '').replace(/[^ -~]+/g, encodeURIComponent);
}

/** On every request. The server answers in the language asked for, and its reports end on the user's today. */
export function sessionHeaders(token: string | null): HeaderTexts {
  return {
    Accept: 'application/json',
    'Accept-Language': i18n.language,
    'X-Today': toDateString(new Date()),
    ...(token && { Authorization: `Bearer ${token}` }),
  };
}

export function appHeaders(): HeaderTexts {
  const form = currentDeviceForm();
  return {
    'Content-Type': 'application/json',
    'X-App-Version': APP_VERSION,
    // The browser's client is the same app, and the server treats it alike.
    'X-Platform': 'android',
    ...(form && { 'X-Device-Form': form }),
  };
}

export function deviceHeaders(): HeaderTexts {
  return {
    ...(deviceId && { 'X-Device-Id': deviceId }),
    ...(deviceName && { 'X-Device-Name': deviceName }),
  };
}

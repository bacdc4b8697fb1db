import { version } from '../../../package.json';

export const appIdentity = {
  /** The root's name in the Android project. */
  name: 'KestrovaMobile',
  displayName: 'Kestrova',
} as const;

export const APP_VERSION: string = version;

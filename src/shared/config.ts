import { version } from '../../package.json';

export const appIdentity = {
  /** The root's name in the Android project. */
  name: 'KestrovaMobile',
  displayName: 'Kestrova',
} as const;

export const APP_VERSION: string = version;

/** The federation's registry: the app names it in its texts, and the server reads links to it alone. */
export const START_LIST_HOST = process.env.EXPO_PUBLIC_START_LIST_HOST || 'registry.example';

import type { ParseKeys } from 'i18next';
import type { en } from './en';
import type { later } from './en/later';

declare module 'i18next' {
  interface CustomTypeOptions {
    resources: { translation: typeof en & typeof later };
    nsSeparator: false;
  }
}

/** Names a text of the tables, a plural set by its stem. */
export type TextKey = ParseKeys;

/** What follows the group in the names of its texts. */
export type TextIn<Group extends string, Key = TextKey> = Key extends `${Group}.${infer Name}`
  ? Name
  : never;

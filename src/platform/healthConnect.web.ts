/*
 * Answers health queries in a browser from a JSON file that the user picks, kept in the key-value
 * store. Opening a file stores its records and then a grants row with a new id and no allowed
 * types. Reading, totalling and asking for permission look at that row first, parse the records
 * again only when its id has changed, and go to the store built from them. Without the row the
 * status is unavailable and an empty store answers.
 */
import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import { chooseSeveral } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import type { HealthConnect, HealthConnectClient } from './healthConnect.types';
import { type GrantedTypes, type StoredHealthRecord, serveHealthRecords } from './healthRecords';
import { keyValueStore } from './keyValueStore';

// They are cleared with the storage, at a sign-out and with the consent.
const RECORDS_KEY = '@kestrova:health_file';
const GRANTS_KEY = '@kestrova:health_file_grants';

interface Grants {
  /** Of the file that they belong to. */
  file: string;
  /**
   * Empty until the user has allowed something.
   */
  types: string[];
}

/** The file as it was read last: years of records take a moment to parse. */
let opened: { file: string; records: StoredHealthRecord[]; store: HealthConnectClient } | null =
  null;

async function readGrants(): Promise<Grants | null> {
  const text = await keyValueStore.getItem(GRANTS_KEY);
  return text === null ? null : JSON.parse(text);
}

const writeGrants = (grants: Grants) => keyValueStore.setItem(GRANTS_KEY, JSON.stringify(grants));

const granted: GrantedTypes = {
  get: async () => (await readGrants())?.types ?? [],
  async request(wanted) {
    const grants = await readGrants();
    // Only types that occur in the file are offered: when Distance and ExerciseSession are wanted
    // and the file has Distance alone, the dialog lists just that one.
    const present = new Set((await openRecords())?.records.map(({ recordType }) => recordType));
    const types = wanted.filter((type) => present.has(type));
    if (!grants || types.length === 0) return [];
    // As long as nothing is allowed, no option starts switched off; later those that were left out
    // do.
    const chosen = await chooseSeveral({
      title: i18n.t('browser.healthPermissionsTitle'),
      message: i18n.t('browser.healthPermissionsMessage'),
      options: types.map((key) => ({
        key,
        label: i18n.t(`browser.healthRecords.${key}` as TextKey),
        isOff: grants.types.length > 0 && !grants.types.includes(key),
      })),
      confirmText: i18n.t('browser.allow'),
      cancelText: i18n.t('browser.dontAllow'),
    });
    // A choice replaces the whole list of allowed types. Without one the earlier list stands and
    // is the answer.
    if (chosen) await writeGrants({ ...grants, types: chosen });
    return chosen ?? grants.types;
  },
};

async function openRecords() {
  const grants = await readGrants();
  // This comes before the look at `opened`, so records still in memory are not served once the row
  // is gone.
  if (!grants) return null;
  if (opened?.file !== grants.file) {
    const text = (await keyValueStore.getItem(RECORDS_KEY)) ?? '[]';
    const records: StoredHealthRecord[] = JSON.parse(text);
    opened = { file: grants.file, records, store: serveHealthRecords(records, granted) };
  }
  return opened;
}

const emptyStore = serveHealthRecords([], granted);

const operations = ['readRecords', 'aggregateRecord', 'requestPermission'] as const;

/** A store that is there as long as a file is. */
const client = {
  ...emptyStore,
  // Has to follow the spread of `emptyStore`, whose own status is available at all times.
  getSdkStatus: async () => {
    const { SDK_AVAILABLE, SDK_UNAVAILABLE } = client.SdkAvailabilityStatus;
    return (await readGrants()) ? SDK_AVAILABLE : SDK_UNAVAILABLE;
  },
  ...Object.fromEntries(
    operations.map((name) => [
      name,
      async (...values: never[]) => {
        const { store } = (await openRecords()) ?? { store: emptyStore };
        return (store[name] as (...values: never[]) => unknown)(...values);
      },
    ]),
  ),
} as HealthConnectClient;

const isRecord = (value: unknown): value is StoredHealthRecord =>
  typeof Object(value).recordType === 'string';

function pickText(): Promise<string | null> {
  return new Promise((resolve) => {
    const field = document.createElement('input');
    field.type = 'file';
    field.accept = 'application/json,.json';
    field.onchange = () => resolve(field.files?.[0]?.text() ?? null);
    field.oncancel = () => resolve(null);
    field.click();
  });
}

export const healthConnect: HealthConnect = {
  client: () => client,
  async openFile() {
    const text = await pickText();
    if (text === null) return null;
    try {
      const content = JSON.parse(text);
      const records: unknown = Array.isArray(content) ? content : content.records;
      // One usable record is enough. Entries without a text as `recordType` are dropped, so a list
      // of three with one such entry is stored as two.
      if (!Array.isArray(records) || !records.some(isRecord)) return 'unreadable';
      await keyValueStore.setItem(RECORDS_KEY, JSON.stringify(records.filter(isRecord)));
      // Written after the records: the new id makes `openRecords` parse them again, and in the
      // other order it could keep the old ones under the new id.
      await writeGrants({ file: generateId(), types: [] });
      return 'opened';
    } catch {
      // A file that holds just `null` ends here as well, since it has no `records` to read, and so
      // does a failed write.
      return 'unreadable';
    }
  },
};

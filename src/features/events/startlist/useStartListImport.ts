import { useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { discardPicked } from '@/platform/discardPicked';
import { pickPhoto } from '@/platform/imagePicker';
import { pickPdf } from '@/platform/pickPdf';
import { startListReadError } from '@/server/endpoints/startListCalls';
import { syncManager } from '@/server/syncManager';
import { START_LIST_HOST } from '@/shared/config';
import { showDialog, tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import type { Event } from '../model/event';
import { applyStartListImport, type StartListSelection } from './applyStartListImport';
import type { StartListMatch } from './model/matchStartList';
import { type RowChoice, type RowChoices, withChoice } from './model/rowChoices';
import {
  type ParsedStartList,
  referenceYearOf,
  START_LIST_MAX_PDF_BYTES,
  withPhoto,
} from './model/startList';
import { parseStartListPdf, parseStartListUrl } from './parseStartList';
import { recognizeStartListPhoto } from './recognizeStartListPhoto';

export type StartListImport = ReturnType<typeof useStartListImport>;

const readFailures = {
  start_list_empty: 'errorEmpty',
  start_list_fetch_failed: 'errorFetch',
  rate_limited: 'errorRateLimited',
  not_found: 'errorNotSynced',
  failed: 'errorGeneric',
} as const;

type Failure = (typeof readFailures)[keyof typeof readFailures] | `error${'Link' | 'File'}`;
type Problem = Failure | `error${'FileTooLarge' | 'Photo' | 'PhotoEmpty'}`;

/** A start list on its way into an event: read, looked through, and applied. */
export function useStartListImport(event: Event) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const [link, setLink] = useState('');
  const [list, setList] = useState<ParsedStartList | null>(null);
  /** As typed: what time the 0:00 of each race is, if the list counts from there. */
  const [zeros, setZeros] = useState<readonly string[]>([]);
  const [choices, setChoices] = useState<RowChoices>(new Map());
  const [busy, setBusy] = useState<'url' | 'pdf' | 'photo' | 'apply' | null>(null);
  const [error, setError] = useState<string | null>(null);
  const { run } = useOneAtATime();

  const tell = (problem: Problem) =>
    setError(t(`events.startListImport.${problem}`, { host: START_LIST_HOST }));

  const accept = (accepted: ParsedStartList) => {
    setChoices(new Map());
    setZeros([]);
    setError(null);
    setList(accepted);
  };

  const stop = useRef(() => {});
  /** Null when the user cancels: what still comes then is dropped. */
  function reading<T>(
    source: 'url' | 'pdf' | 'photo',
    read: (signal: AbortSignal) => Promise<T>,
  ): Promise<T | null> {
    setBusy(source);
    setError(null);
    const stopping = new AbortController();
    const cancelled = new Promise<null>((resolve) => {
      stop.current = () => {
        resolve(null);
        stopping.abort();
      };
    });
    return Promise.race([cancelled, read(stopping.signal)]);
  }

  const oneAtATime = (step: () => Promise<void>) =>
    run('[StartListImport] Step failed', 'events.startListImport.errorGeneric', () =>
      step().finally(() => setBusy(null)),
    );

  function isOnline(): boolean {
    if (useStore.getState().isOnline) return true;
    tellFailure(t('common.offlineCannotPerformAction'));
    return false;
  }

  async function readOnServer(source: 'url' | 'pdf', read: () => Promise<ParsedStartList>) {
    const [name, wrong] = source === 'url' ? ['Link', 'errorLink'] : ['PDF', 'errorFile'];
    try {
      const found = await reading(source, async () => {
        // The server must know the event.
        if (event.is_dirty || !event.synced_at) {
          const { success } = await syncManager.forceSync();
          if (!success) logger.warn('[StartListImport] Sync before reading the list failed');
        }
        return read();
      });
      if (found) accept(found);
    } catch (failure) {
      const { status } = Object(failure) as { status?: number };
      logger.warn(`[StartListImport] ${name} could not be read`, { status });
      const reason = startListReadError(failure);
      tell(reason === 'validation' ? (wrong as Failure) : readFailures[reason]);
    }
  }

  const readLink = () =>
    oneAtATime(async () => {
      const address = link.trim();
      if (!address || !isOnline()) return;
      if (!/^https:\/\//i.test(address)) return tell('errorLink');
      await readOnServer('url', () => parseStartListUrl(event.id, address));
    });

  const readPdf = () =>
    oneAtATime(async () => {
      if (!isOnline()) return;
      let pdf: Awaited<ReturnType<typeof pickPdf>>;
      try {
        pdf = await pickPdf();
      } catch (failure) {
        logger.error('[StartListImport] PDF pick failed', failure);
        return tell('errorFile');
      }
      if (!pdf) return;
      if (pdf === 'missing') return tell('errorGeneric');
      const { uri, name, size = 0 } = pdf;
      try {
        if (size > START_LIST_MAX_PDF_BYTES) return tell('errorFileTooLarge');
        const file = { uri, name: name || 'start-list.pdf' };
        await readOnServer('pdf', () => parseStartListPdf(event.id, file));
      } finally {
        discardPicked(uri);
      }
    });

  /** To a list of photos it adds the page. */
  const readPhoto = (source: 'camera' | 'library') =>
    oneAtATime(async () => {
      const photo = await pickPhoto(source).catch((failure) => {
        logger.error('[StartListImport] Photo pick failed', failure);
        tell('errorPhoto');
      });
      if (!photo) return;
      if (typeof photo === 'string') {
        return showDialog({ title: t('photos.permissionDenied'), message: t(`photos.${photo}`) });
      }
      try {
        const page = await reading('photo', (signal) =>
          recognizeStartListPhoto(photo.uri, referenceYearOf(event), signal),
        );
        if (!page) return;
        if (page.rows.length === 0) return tell('errorPhotoEmpty');
        if (list) setList({ ...list, ...withPhoto(list, page) });
        else accept({ ...photoList, ...page });
      } catch (failure) {
        logger.error('[StartListImport] Photo recognition failed', failure);
        const { code } = Object(failure) as { code?: string };
        tell(code === 'start_list_ocr_unavailable' ? 'errorGeneric' : 'errorPhoto');
      } finally {
        discardPicked(photo.uri);
      }
    });

  const choose = (match: StartListMatch, index: number, choice: RowChoice) =>
    setChoices((made) => withChoice(made, match, index, choice));

  const apply = (selections: StartListSelection[]) =>
    oneAtATime(async () => {
      setBusy('apply');
      const { failed, ...counts } = await applyStartListImport(event.id, selections);
      showDialog({
        title: t(`events.startListImport.${failed > 0 ? 'applyFailed' : 'applied'}`),
        message: t('events.startListImport.appliedSummary', counts),
      });
      // The user may have left meanwhile.
      if (failed === 0 && navigation.isFocused()) navigation.goBack();
    });

  const chooseOther = () => setList(null);

  return {
    link,
    setLink,
    list,
    zeros,
    setZeros,
    choices,
    busy,
    error,
    readLink,
    readPdf,
    readPhoto,
    cancel: () => stop.current(),
    choose,
    apply,
    chooseOther,
  };
}

const photoList = {
  source: 'photo',
  title: null,
  race: null,
  date: null,
  first_start: null,
  unparsed_lines: 0,
};

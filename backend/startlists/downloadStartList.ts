import { START_LIST_MAX_PDF_BYTES } from '@/features/events/startlist/model/startList';
import { START_LIST_HOST } from '@/shared/config';
import { logger } from '@/shared/logger';
import { Refusal, refuseField, type Texts } from '../http/refusal';
import { startListText } from './startListText';

const registry = `https://${START_LIST_HOST}`;
const maxRedirects = 5;

const wrongLink: Texts = {
  en: `Only links to start lists on ${START_LIST_HOST} can be read.`,
  cs: `Číst lze jen odkazy na startovní listiny na ${START_LIST_HOST}.`,
  de: `Es können nur Links zu Startlisten auf ${START_LIST_HOST} gelesen werden.`,
  pl: `Można odczytać tylko linki do list startowych w serwisie ${START_LIST_HOST}.`,
  fr: `Seuls les liens vers des listes de départ sur ${START_LIST_HOST} peuvent être lus.`,
};

/**
 * The file behind a link. Users choose the address, so the registry alone is asked, and wherever it sends
 * us on is looked at like the link itself. `source` answers in its place. The time is that of all requests.
 */
export async function downloadStartList(
  link: string,
  source = registry,
  timeLimitMs = 10_000,
): Promise<Uint8Array> {
  const signal = AbortSignal.timeout(timeLimitMs);
  let address = registryPath(link);
  try {
    for (let redirects = 0; redirects <= maxRedirects; redirects++) {
      const answer = await fetch(source + address, { redirect: 'manual', signal });
      const next = answer.headers.get('Location');
      if (answer.status < 300 || answer.status > 399 || !next) return await readFile(answer);
      await answer.body?.cancel();
      address = registryPath(next, registry + address);
    }
    throw new Error('Too many redirects');
  } catch (error) {
    if (error instanceof Refusal) throw error;
    logger.warn('[StartList] Download failed:', error);
    throw new Refusal(422, startListText('errorFetch'), {
      members: { code: 'start_list_fetch_failed' },
    });
  }
}

function registryPath(link: string, base?: string): string {
  const url = URL.parse(link, base);
  if (url?.origin !== registry) throw refuseField('url', wrongLink);
  return url.pathname + url.search;
}

async function readFile(answer: Response): Promise<Uint8Array> {
  if (!answer.ok) throw new Error(`Status ${answer.status}`);
  const parts: Uint8Array[] = [];
  let size = 0;
  for await (const part of answer.body ?? []) {
    size += part.length;
    if (size > START_LIST_MAX_PDF_BYTES)
      throw refuseField('url', startListText('errorFileTooLarge'));
    parts.push(part);
  }
  return Buffer.concat(parts);
}

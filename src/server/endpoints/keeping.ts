import type { SentCall } from '@/data/storage/sentCalls';
import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';

type Repeated = Pick<SentCall, 'subject' | 'method' | 'path'> & { body?: unknown; sentAt?: string };

/**
 * No list of the device has what this call tells the server: it is kept, and repeated for a server that has lost it
 * (`sendLostCalls`). By `repeated` a server that knows nothing of the subject takes it, too.
 */
export async function keeping<Answer>(
  call: Promise<Answer>,
  repeated: Repeated | ((answer: Answer) => Repeated),
): Promise<Answer> {
  const answer = await call;
  const sentAt = new Date().toISOString();
  const kept = typeof repeated === 'function' ? repeated(answer) : repeated;
  await storage
    .keepSentCall({ sentAt, ...kept })
    .catch((error) => logger.warn('[ApiClient] Not kept for a server that loses it:', error));
  return answer;
}

import { isApiError } from '../apiError';

/** Deleted elsewhere, or by the same request before its answer was lost: for a delete that is as good. */
export async function orGone(request: Promise<unknown>): Promise<{ data: null }> {
  try {
    await request;
  } catch (failure) {
    if (!isApiError(failure) || failure.status !== 404) throw failure;
  }
  return { data: null };
}

import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { ApiRequests } from './apiRequests';
import { accountCalls } from './endpoints/accountCalls';
import { athleteCalls } from './endpoints/athleteCalls';
import { collectionCalls } from './endpoints/collectionCalls';
import { connectionCalls } from './endpoints/connectionCalls';
import { consentCalls } from './endpoints/consentCalls';
import { cycleCalls } from './endpoints/cycleCalls';
import { diaryCalls } from './endpoints/diaryCalls';
import { diaryCommentCalls } from './endpoints/diaryCommentCalls';
import { diaryStatisticsCalls } from './endpoints/diaryStatisticsCalls';
import { diaryTemplateCalls } from './endpoints/diaryTemplateCalls';
import { equipmentCalls } from './endpoints/equipmentCalls';
import { liveMapCalls } from './endpoints/liveMapCalls';
import { securityCalls } from './endpoints/securityCalls';
import { sessionLibraryCalls } from './endpoints/sessionLibraryCalls';
import { sharingCalls } from './endpoints/sharingCalls';
import { startListCalls } from './endpoints/startListCalls';
import { trainingPlanCalls } from './endpoints/trainingPlanCalls';

/** The requests with the calls of every area of the API. Each client has a session of its own. */
export function createApiClient() {
  const requests = new ApiRequests();
  return Object.assign(requests, {
    ...accountCalls(requests),
    ...securityCalls(requests),
    ...consentCalls(requests),
    ...collectionCalls(requests),
    ...athleteCalls(requests),
    ...sharingCalls(requests),
    ...connectionCalls(requests),
    ...liveMapCalls(requests),
    ...equipmentCalls(requests),
    ...diaryCalls(requests),
    ...diaryCommentCalls(requests),
    ...diaryStatisticsCalls(requests),
    ...diaryTemplateCalls(requests),
    ...sessionLibraryCalls(requests),
    ...startListCalls(requests),
    ...trainingPlanCalls(requests),
    ...cycleCalls(requests),
  });
}

export type ApiClient = ReturnType<typeof createApiClient>;

export const apiClient = createApiClient();
apiClient.setOnChanged((at) => {
  storage
    .noteChange(at)
    .catch((error) => logger.warn('[ApiClient] A loss of this change may not show:', error));
});

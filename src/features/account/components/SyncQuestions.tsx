import { useSyncQuestions } from '@/app/shared/syncQuestions';
import { ConflictDialog } from './ConflictDialog';
import { RefusedChangesModal } from './RefusedChangesModal';

export function SyncQuestions() {
  const shown = useSyncQuestions((questions) => questions.shown);
  return shown === 'conflicts' ? <ConflictDialog /> : <RefusedChangesModal />;
}

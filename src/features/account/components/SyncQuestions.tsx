import { useEffect } from 'react';
import { useStore } from '@/data/store/useStore';
import { closeSyncQuestions, useSyncQuestions } from '@/shared/syncQuestions';
import { ConflictDialog } from './ConflictDialog';
import { RefusedChangesModal } from './RefusedChangesModal';

export function SyncQuestions() {
  const isAboutConflicts = useSyncQuestions(({ shown }) => shown === 'conflicts');
  const hasAny = useStore(
    ({ syncConflicts, refusedChanges }) =>
      (isAboutConflicts ? syncConflicts : refusedChanges).length > 0,
  );
  // Else the next ones would open by themselves.
  useEffect(() => {
    if (!hasAny) closeSyncQuestions();
  }, [hasAny]);
  return isAboutConflicts ? <ConflictDialog /> : <RefusedChangesModal />;
}

import { create } from 'zustand';

/**
 * What the user wants to see of the changes that the server did not take. Nothing but a press opens it: it
 * covers whatever they are doing.
 */
export const useSyncQuestions = create<{ shown: 'conflicts' | 'refused' | null }>(() => ({
  shown: null,
}));

export const askAboutConflicts = () => useSyncQuestions.setState({ shown: 'conflicts' });
export const showRefusedChanges = () => useSyncQuestions.setState({ shown: 'refused' });
export const closeSyncQuestions = () => useSyncQuestions.setState({ shown: null });

import { createContext, use } from 'react';
import type { PlanEditor } from './usePlanEditor';

/** What stands above the weeks follows the editor by itself, so that a letter there doesn't draw them anew. */
export const PlanEditorContext = createContext<PlanEditor | null>(null);

export function useEditedPlan(): PlanEditor {
  const editor = use(PlanEditorContext);
  if (!editor) throw new Error('No plan is being edited');
  return editor;
}

import { useStore } from '@/data/store/useStore';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { usePlanRights } from '../planRights';
import { SessionCompletionModal } from './SessionCompletionModal';
import { SessionDetailSheet } from './SessionDetailSheet';
import type { SessionLogProps } from './useSessionLog';

export interface OpenedSession {
  plan: TrainingPlan;
  session: PlannedSession;
  /** Straight to the form, for who may log it. */
  isLogging: boolean;
}

interface Props extends Pick<SessionLogProps, 'onCreateDiaryEntry'> {
  opened: OpenedSession | null;
  onChange: (opened: OpenedSession | null) => void;
}

/** What a press on a planned session leads to, on every screen: what it asks for, and its log. */
export function PlannedSessionModals({ opened, onChange, onCreateDiaryEntry }: Props) {
  const { canLog } = usePlanRights(opened?.plan);
  const completion = useStore((state) =>
    opened ? state.getCompletionForSession(opened.session.id) : null,
  );
  if (!opened) return null;
  const close = () => onChange(null);
  const { plan, session, isLogging } = opened;
  return isLogging ? (
    <SessionCompletionModal
      plan={plan}
      session={session}
      onClose={close}
      onCreateDiaryEntry={onCreateDiaryEntry}
    />
  ) : (
    <SessionDetailSheet
      session={session}
      completion={completion}
      onLog={canLog ? () => onChange({ ...opened, isLogging: true }) : undefined}
      onClose={close}
    />
  );
}

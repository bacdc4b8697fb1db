import { useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { useBackAction } from '@/ui/hooks/useBackAction';
import { draftFor } from './createFirstAthlete';
import { NewAthleteForm } from './NewAthleteForm';
import { OwnProfiles } from './OwnProfiles';
import { ProfileChoice } from './ProfileChoice';
import type { SetupStepProps } from './setupSteps';
import { useDiscoveredProfiles } from './useDiscoveredProfiles';

/** Gives the user a first athlete: a new one, or the profile that a coach keeps of them. */
export function CreateAthleteStep(step: SetupStepProps) {
  const [view, setView] = useState<'options' | 'find' | 'create'>('options');
  const [draft, setDraft] = useState(() => draftFor(useStore.getState().user, true));
  const discovery = useDiscoveredProfiles();

  const goBack = () => setView('options');
  useBackAction(() => {
    if (view === 'options') return false;
    if (!step.isBusy) goBack();
    return true;
  });
  if (view === 'find') {
    return <OwnProfiles {...step} profiles={discovery.profiles} onBack={goBack} />;
  }
  if (view === 'create') {
    return <NewAthleteForm {...step} draft={draft} onChange={setDraft} onBack={goBack} />;
  }
  return (
    <ProfileChoice
      {...discovery}
      onFind={() => setView('find')}
      onCreate={() => setView('create')}
    />
  );
}

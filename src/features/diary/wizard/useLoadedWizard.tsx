import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { SavedOn } from '@/server/serverFirst';
import type { ScreenRoutes } from '@/shared/routes';
import { useToast } from '@/ui/components/ToastProvider';
import { loadPart } from '@/ui/loadPart';
import type { ActivityType } from '../model/diaryActivity';
import { savedOnDevice } from '../savedOnDevice';

interface Begun {
  athleteId: string;
  /** Of a draft; else a new entry is of today. */
  date?: string;
  activityType?: ActivityType;
}

type Wizard = typeof import('./DiaryEntryWizard').DiaryEntryWizard;

/** The wizard above a screen that is there from the start: it is loaded when it is first opened. */
export function useLoadedWizard(openForm: (entry: ScreenRoutes['DiaryEntryForm']) => void) {
  const { t } = useTranslation();
  const { showToast } = useToast();
  const [Wizard, setWizard] = useState<Wizard | null>(null);
  const [begun, setBegun] = useState<Begun | null>(null);
  const [isLoading, setIsLoading] = useState(false);
  const close = () => setBegun(null);

  const open = async (entry: Begun) => {
    setIsLoading(true);
    const part = await loadPart('QuickEntryCard', () => import('./DiaryEntryWizard'));
    if (part) {
      setWizard(() => part.DiaryEntryWizard);
      setBegun(entry);
    }
    setIsLoading(false);
  };
  const tellSaved = (_: string, savedOn: SavedOn) => {
    close();
    if (savedOn === 'server') showToast('success', t('diary.quickEntry.activitySaved'));
    else showToast('info', savedOnDevice());
  };
  return {
    open,
    isLoading,
    wizard: Wizard && begun && (
      <Wizard
        {...begun}
        onClose={close}
        onOpenFullForm={(date) => {
          close();
          openForm({ athleteId: begun.athleteId, date });
        }}
        onSaved={tellSaved}
      />
    ),
  };
}

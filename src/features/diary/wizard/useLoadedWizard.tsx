import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { SavedOn } from '@/server/serverFirst';
import { showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import { loadPart } from '@/ui/loadPart';
import type { ActivityType } from '../model/diaryActivity';
import { savedOnDevice } from '../savedOnDevice';

interface Begun {
  athleteId: string;
  /** Of a draft; else a new entry is of today. */
  date?: string;
  activityType?: ActivityType;
}

/** The ways from the screen below. */
export interface EntryWays {
  openForm: (entry: ScreenRoutes['DiaryEntryForm']) => void;
  openEntry: (entry: ScreenRoutes['DiaryEntryDetail']) => void;
}

type Wizard = typeof import('./DiaryEntryWizard').DiaryEntryWizard;

/** The wizard above a screen that is there from the start: it is loaded when it is first opened. */
export function useLoadedWizard({ openForm, openEntry }: EntryWays) {
  const { t } = useTranslation();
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
  const tellSaved = (athleteId: string, entryId: string, savedOn: SavedOn) => {
    close();
    showDialog({
      title: t('diary.quickEntry.activitySaved'),
      message: savedOn === 'server' ? t('diary.quickEntry.entryCreatedSuccess') : savedOnDevice(),
      buttons: [
        { text: t('common.ok'), style: 'cancel' },
        { text: t('diary.quickEntry.seeEntry'), onPress: () => openEntry({ athleteId, entryId }) },
      ],
    });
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
        onSaved={(entryId, savedOn) => tellSaved(begun.athleteId, entryId, savedOn)}
      />
    ),
  };
}

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useStore } from '@/data/store/useStore';
import type { ScreenRoutes } from '@/shared/routes';
import { DiaryEntryWizard } from './DiaryEntryWizard';

/** Writing a new entry, in the wizard or in the full form as the user prefers. The wizard is to be drawn. */
export function useEntryWriting(athleteId: string) {
  const { navigate } = useNavigation<NavigationProp<ScreenRoutes>>();
  const prefersForm = useStore((state) => state.user?.diary_default_form === 'full');
  const [isWriting, setIsWriting] = useState(false);
  const close = () => setIsWriting(false);
  return {
    write: () => (prefersForm ? navigate('DiaryEntryForm', { athleteId }) : setIsWriting(true)),
    wizard: isWriting && (
      <DiaryEntryWizard
        athleteId={athleteId}
        onClose={close}
        onOpenFullForm={(date) => {
          close();
          navigate('DiaryEntryForm', { athleteId, date });
        }}
        onSaved={close}
      />
    ),
  };
}

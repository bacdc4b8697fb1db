import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { AthletesRoutes } from '@/shared/routes';
import { haptics } from '@/ui/haptics';
import type { Equipment } from '../model/equipment';
import { useScanned } from '../scanner/useScanned';
import { attachScanned } from './attachScanned';

/** Hands the athlete what the camera is shown. Of several items with one code the user chooses. */
export function useScanToAttach(athleteId: string) {
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const [choice, setChoice] = useState<readonly Equipment[]>([]);
  useScanned('pendingScannedEquipmentIds', (ids) => {
    const { equipment } = useStore.getState();
    const items = ids.flatMap((id) => rowsBy(equipment, 'id', id));
    if (items.length > 1) setChoice(items);
    else if (items[0]) void attachScanned(items[0], athleteId);
  });
  return {
    startScan: () => {
      haptics.medium();
      navigation.navigate('EquipmentScanner', { mode: 'attach' });
    },
    choice,
    clearChoice: () => setChoice([]),
  };
}

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import type { RecordAccess } from '@/shared/recordAccess';
import type { ScreenRoutes } from '@/shared/routes';
import type { ItemToShare } from './model/shares';

/** What the share button, the dialog and the fold of an item's page have in common. */
export function useItemSharing(item: ItemToShare, { isOwner, canEdit }: RecordAccess) {
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const [isDialogOpen, setIsDialogOpen] = useState(false);
  const [refreshTrigger, setRefreshTrigger] = useState(0);
  const onSharePress = () => setIsDialogOpen(true);
  return {
    onSharePress,
    isDialogOpen,
    dialog: {
      item,
      onClose: () => {
        setIsDialogOpen(false);
        setRefreshTrigger((count) => count + 1);
      },
    },
    fold: {
      item,
      isOwner,
      canEdit,
      refreshTrigger,
      onSharePress,
      onManagePress: () => navigation.navigate('SharedUsers', item),
    },
  };
}

import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { ShareAndEditButtons } from '@/features/sharing/components/ShareAndEditButtons';
import { SharedUsersFold } from '@/features/sharing/components/SharedUsersFold';
import { ShareModal } from '@/features/sharing/components/ShareModal';
import { useItemSharing } from '@/features/sharing/useItemSharing';
import { recordAccess } from '@/shared/recordAccess';
import type { AthletesRoutes } from '@/shared/routes';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useStillOpen } from '@/ui/hooks/useStillOpen';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { spacing } from '@/ui/theme/tokens';
import { askToDeleteEquipment } from '../commands';
import { Carriers } from './Carriers';
import { ItemDetails } from './ItemDetails';
import { ItemFacts } from './ItemFacts';
import { UsageAndService } from './UsageAndService';

/** An item, who has it, and what was done to it. */
export function EquipmentDetailScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { equipmentId } = useRoute<RouteProp<AthletesRoutes, 'EquipmentDetail'>>().params;
  const item = useStore((state) => rowsBy(state.equipment, 'id', equipmentId)[0]);
  const userId = useStore((state) => state.user?.id);
  const isStillOpen = useStillOpen();
  const { notice, ...refresh } = useRefresh();
  const { isOwner, canEdit } = recordAccess(item, userId);
  const shared = { type: 'equipment', itemId: equipmentId, itemName: item?.name ?? '' } as const;
  const sharing = useItemSharing(shared, { isOwner, canEdit });
  if (!item) {
    return (
      <ScreenFrame title={t('equipment.notFound')} onBack={navigation.goBack}>
        {null}
      </ScreenFrame>
    );
  }
  const remove = async () => {
    if ((await askToDeleteEquipment(item)) && isStillOpen()) navigation.goBack();
  };
  return (
    <ScreenFrame
      title={item.name}
      onBack={navigation.goBack}
      actions={
        <>
          {!canEdit && <QuietBadge text={t('common.readOnly')} />}
          <ShareAndEditButtons
            access={{ isOwner, canEdit }}
            onShare={sharing.onSharePress}
            onEdit={() => navigation.navigate('EquipmentForm', { equipmentId })}
          />
          {(isOwner || item.is_shared) && (
            <HeaderButton
              isDestructive
              Icon={TrashIcon}
              label={t(item.is_shared ? 'common.remove' : 'common.delete')}
              onPress={() => void remove()}
            />
          )}
        </>
      }
    >
      <RefreshFailedNotice {...notice} />
      <RefreshableScrollView {...refresh}>
        <View style={styles.column}>
          <ItemFacts item={item} />
          <ItemDetails item={item} />
          <Carriers item={item} canEdit={canEdit} />
          <UsageAndService item={item} canEdit={canEdit} />
          <SharedUsersFold sectionId="equipmentDetail.access" {...sharing.fold} />
        </View>
      </RefreshableScrollView>
      {sharing.isDialogOpen && <ShareModal {...sharing.dialog} />}
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});

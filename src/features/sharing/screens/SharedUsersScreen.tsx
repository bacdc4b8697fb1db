import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconScan from '@tabler/icons-react-native/IconScan';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { SharePermission, SyncedRecord } from '@/shared/records';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { AddUserModal } from '../components/AddUserModal';
import { ItemModal } from '../components/ItemModal';
import { PendingInvitations } from '../components/PendingInvitations';
import { SharedUserRow } from '../components/SharedUserRow';
import { ShareQrPanel } from '../components/ShareQrPanel';
import { useSharedUsers } from './useSharedUsers';

const listOf = {
  athlete: 'athletes',
  event: 'events',
  team: 'teams',
  equipment: 'equipment',
} as const;

/** Where owner and editors say who else sees an item, and who may change it. */
export function SharedUsersScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const item = useRoute<RouteProp<ScreenRoutes, 'SharedUsers'>>().params;
  const { access, hasFailed, busyId, load, retry, changeTo, remove, revoke } = useSharedUsers(item);
  const { notice, ...refresh } = useRefresh(load);
  const [dialog, setDialog] = useState<'user' | 'qr' | null>(null);
  const [permission, setPermission] = useState<SharePermission>('view');
  const isGone = useStore((state) => {
    const records: readonly SyncedRecord[] = state[listOf[item.type]];
    return rowsBy(records, 'id', item.itemId).length === 0;
  });
  // Whoever has lost the right reads no name here any more.
  useEffect(() => {
    if (isGone) navigation.goBack();
  }, [isGone, navigation]);
  const close = () => setDialog(null);
  const addUser = () => setDialog('user');

  const showAccess = () => {
    if (hasFailed) {
      return (
        <EmptyState
          title={t('share.loadError')}
          actionLabel={t('common.retry')}
          onAction={() => void retry()}
        />
      );
    }
    if (!access) {
      return <ActivityIndicator size="large" color={colors.textAccent} style={styles.spinner} />;
    }
    const { users, invitations } = access;
    if (users.length + invitations.length === 0) {
      return (
        <EmptyState
          icon={<AthletesIcon size={48} color={colors.textSecondary} />}
          title={t('share.noSharedUsers')}
          description={t('share.noSharedUsersDesc')}
          actionLabel={t('share.addFirstUser')}
          onAction={addUser}
        />
      );
    }
    return (
      <RefreshableList
        {...refresh}
        data={users}
        keyExtractor={({ id }) => id}
        renderItem={({ item: user }) => (
          <SharedUserRow
            user={user}
            isBusy={busyId === user.id}
            onPermission={(chosen) => void changeTo(chosen, user)}
            onRemove={() => void remove(user)}
          />
        )}
        ListFooterComponent={
          <PendingInvitations
            invitations={invitations}
            busyId={busyId}
            onRevoke={(invitation) => void revoke(invitation)}
          />
        }
      />
    );
  };
  return (
    <ScreenFrame
      needsNoRecords
      title={t('share.sharedWith')}
      subtitle={item.itemName}
      onBack={navigation.goBack}
      actions={
        <>
          <HeaderButton
            Icon={IconScan}
            label={t('share.scanQr')}
            onPress={() => navigation.navigate('QRScanner')}
          />
          <HeaderButton
            Icon={QRCodeIcon}
            label={t('share.qrShare')}
            onPress={() => setDialog('qr')}
          />
          <HeaderButton Icon={PlusIcon} label={t('share.addUser')} onPress={addUser} />
        </>
      }
    >
      <RefreshFailedNotice {...notice} />
      {showAccess()}
      {dialog === 'user' && (
        <AddUserModal
          item={item}
          permission={permission}
          onPermission={setPermission}
          onClose={close}
          onShared={() => {
            close();
            setPermission('view');
            void retry();
          }}
        />
      )}
      {dialog === 'qr' && (
        <ItemModal
          hideSave
          title={t('share.qrShare')}
          icon={<QRCodeIcon color={colors.textAccent} />}
          itemName={item.itemName}
          onClose={close}
        >
          <ShareQrPanel item={item} />
        </ItemModal>
      )}
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({
  spinner: { marginTop: spacing.xl },
});

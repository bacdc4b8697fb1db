import { type NavigationProp, useLinkBuilder, useNavigation } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import {
  parseEquipmentQR,
  resolveScannedEquipment,
} from '@/features/equipment/model/equipmentCode';
import { parseLiveMapJoinPayload } from '@/features/tools/livemap/model/joinPayload';
import { apiClient } from '@/server/apiClient';
import { syncManager } from '@/server/syncManager';
import { whyFailed } from '@/server/whyFailed';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { TabRoutes } from '@/shared/routes';
import { CodeScanner } from '@/ui/components/CodeScanner';
import { haptics } from '@/ui/haptics';
import { appPathIn } from '../links/appLinks';
import { CodeField } from './CodeField';

const SHORTEST_CODE = 3;

const frame = { width: 250, height: 250 };

const isShareCode = (text: string) => /^[0-9a-f]{32}$/i.test(text);
const isLink = (text: string) => /^\w+:\/\//.test(text);

/** Reads whatever code somebody shows, and opens what it stands for. */
export function QRScannerScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const { buildAction } = useLinkBuilder();
  const [isBusy, setIsBusy] = useState(false);
  // The camera tells the next code before the screen is drawn anew.
  const isTaken = useRef(false);

  // An answer of the server may come after the user has left.
  const close = () => navigation.isFocused() && navigation.goBack();
  const rearm = () => {
    isTaken.current = false;
  };
  const tellFailure = (title: string, message: string) =>
    showDialog({
      title,
      message,
      buttons: [
        { text: t('share.scanAgain'), onPress: rearm },
        { text: t('common.cancel'), style: 'cancel', onPress: close },
      ],
    });

  const openItem = (equipmentId: string) => {
    haptics.success();
    close();
    const params = { equipmentId };
    navigation.navigate('Athletes', { screen: 'EquipmentDetail', params, initial: false });
  };

  const openLabelled = (id: string) => {
    if (useStore.getState().equipment.some((item) => item.id === id)) return openItem(id);
    haptics.error();
    tellFailure(t('common.error'), t('equipment.equipmentNotFound'));
  };

  const tellInvalidLink = () => {
    haptics.error();
    tellFailure(t('common.error'), t('share.invalidToken'));
  };

  const openLink = (path: string) => {
    let action: ReturnType<typeof buildAction>;
    try {
      action = buildAction(path);
    } catch {
      return tellInvalidLink();
    }
    haptics.success();
    close();
    navigation.dispatch(action);
  };

  const redeem = async (token: string) => {
    logger.info('[QRScanner] Processing share token');
    setIsBusy(true);
    try {
      const { data, ...answer } = await apiClient.redeemShareToken(token);
      if (!data) throw answer;
      haptics.success();
      void syncManager.forceSync();
      const type = t(`share.${data.type}`);
      showDialog({
        title: t('common.success'),
        message: t('share.redeemSuccess', { type, name: data.item_name }),
        buttons: [{ text: t('common.ok'), onPress: close }],
      });
    } catch (failure) {
      haptics.error();
      logger.error('[QRScanner] Share token redeem failed:', failure);
      const { isOnline } = useStore.getState();
      const reason = isOnline ? whyFailed(failure, 'share.redeemError') : t('share.offlineError');
      tellFailure(t('common.error'), reason);
    } finally {
      setIsBusy(false);
    }
  };

  const openPanelTool = () => {
    close();
    navigation.navigate('Home', { screen: 'LiveEvent', initial: false });
  };
  const openTool = { text: t('liveMap.openTool'), onPress: openPanelTool };

  const joinLiveMap = async (token: string) => {
    logger.info('[QRScanner] Joining live map');
    setIsBusy(true);
    const { joinLiveMapBy } = await import('./joinLiveMap');
    const joined = await joinLiveMapBy(token);
    setIsBusy(false);
    if (joined.kind === 'superseded') return close();
    if (joined.kind === 'joined') haptics.success();
    else haptics.error();
    const { title, message } = joined;
    if (joined.kind === 'failed') return tellFailure(title, message);
    const cancel = { text: t('common.cancel'), style: 'cancel', onPress: close } as const;
    showDialog({
      title,
      message,
      buttons: joined.kind === 'busy' ? [openTool, cancel] : [openTool],
    });
  };

  const openByCode = (serial: string) => {
    const found = resolveScannedEquipment(serial, useStore.getState().equipment);
    if (found.kind === 'equipment') return openItem(found.equipment.id);
    if (found.kind === 'choice') {
      return showDialog({
        title: t('equipment.existingEquipment'),
        buttons: [
          ...found.matches.map(({ id, name }) => ({ text: name, onPress: () => openItem(id) })),
          { text: t('common.cancel'), style: 'cancel', onPress: rearm },
        ],
      });
    }
    // What stands in a foreign link may be a secret.
    if (isLink(serial)) return tellInvalidLink();
    haptics.warning();
    tellFailure(t('equipment.equipmentNotFound'), t('equipment.noEquipmentWithSerial', { serial }));
  };

  const take = (text: string) => {
    if (isTaken.current || text.length < SHORTEST_CODE) return;
    isTaken.current = true;
    haptics.medium();
    const labelledId = parseEquipmentQR(text);
    const liveMapToken = parseLiveMapJoinPayload(text);
    const path = appPathIn(text);
    if (labelledId) openLabelled(labelledId);
    else if (liveMapToken) void joinLiveMap(liveMapToken);
    else if (path) openLink(path);
    else if (isShareCode(text)) void redeem(text);
    else openByCode(text);
  };

  return (
    <CodeScanner
      title={t('share.scanQR')}
      instructions={t('share.scanInstructions')}
      frame={frame}
      busyText={isBusy ? t('share.processing') : null}
      onCode={take}
      onBack={close}
      otherWay={<CodeField onCode={take} />}
    />
  );
}

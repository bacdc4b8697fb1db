import { type RouteProp, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { ScreenRoutes } from '@/shared/routes';
import { CodeScanner, white } from '@/ui/components/CodeScanner';
import { haptics } from '@/ui/haptics';
import { typography } from '@/ui/theme/tokens';
import { hasSerialNumber, parseEquipmentQR, resolveScannedEquipment } from '../model/equipmentCode';

const SHORTEST_CODE = 3;

const frame = { width: 280, height: 200 };

const CODE_NAMES = 'QR Code, Code 128, Code 39, EAN-13, EAN-8, UPC-A';

/** Opens what has the code, or hands the code to the screen that asked for it. */
export function EquipmentScannerScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const { mode = 'auto' } = useRoute<RouteProp<ScreenRoutes, 'EquipmentScanner'>>().params ?? {};
  const [isBusy, setIsBusy] = useState(false);
  // The camera tells the next code before the screen is drawn anew.
  const isTaken = useRef(false);

  const rearm = () => {
    isTaken.current = false;
    setIsBusy(false);
  };
  const close = () => navigation.goBack();
  const openItem = (equipmentId: string) =>
    navigation.dispatch(StackActions.replace('EquipmentDetail', { equipmentId }));
  const openNewItem = (serial_number: string) =>
    navigation.dispatch(StackActions.replace('EquipmentForm', { initialData: { serial_number } }));
  const tell = (title: string, message: string) =>
    showDialog({ title, message, buttons: [{ text: t('common.ok'), onPress: rearm }] });

  const attach = (code: string) => {
    const found = resolveScannedEquipment(code, useStore.getState().equipment);
    if (found.kind === 'unknown_id' || found.kind === 'unknown_code') {
      haptics.error();
      return tell(
        t('equipment.scanNoMatchTitle'),
        t('equipment.scanNoMatch', { code: parseEquipmentQR(code) ?? code }),
      );
    }
    haptics.success();
    const items = found.kind === 'choice' ? found.matches : [found.equipment];
    useStore.getState().setPendingScannedEquipmentIds(items.map(({ id }) => id));
    close();
  };

  const open = (code: string) => {
    const found = resolveScannedEquipment(code, useStore.getState().equipment);
    if (found.kind === 'unknown_id' || found.kind === 'unknown_code') return openNewItem(code);
    const items = found.kind === 'choice' ? found.matches : [found.equipment];
    const isSerial = items.every((item) => hasSerialNumber(item, code));
    showDialog({
      title: t('equipment.existingEquipment'),
      message: isSerial
        ? t('equipment.equipmentWithSerialExists', { serial: code })
        : t('equipment.equipmentWithCodeExists', {
            name: items.map(({ name }) => name).join(', '),
          }),
      buttons: [
        ...items.map(({ id, name }) => ({
          text: items.length > 1 ? name : t('equipment.viewEquipment'),
          onPress: () => openItem(id),
        })),
        { text: t('equipment.createAnyway'), onPress: () => openNewItem(code) },
        { text: t('common.cancel'), style: 'cancel', onPress: rearm },
      ],
    });
  };

  const handle = (code: string) => {
    if (mode === 'attach') return attach(code);
    const { equipment, setPendingScannedBarcode, setPendingScannedSerial } = useStore.getState();
    const labelledId = parseEquipmentQR(code);
    if (labelledId) {
      const isThere = equipment.some(({ id }) => id === labelledId);
      return isThere
        ? openItem(labelledId)
        : tell(t('common.error'), t('equipment.equipmentNotFound'));
    }
    if (mode === 'barcode') setPendingScannedBarcode(code.trim());
    else if (mode === 'serial') setPendingScannedSerial(code);
    else return open(code);
    close();
  };

  const take = (code: string) => {
    if (isTaken.current || code.length < SHORTEST_CODE) return;
    isTaken.current = true;
    setIsBusy(true);
    haptics.medium();
    logger.info('[EquipmentScanner] Scanned:', { length: code.length });
    try {
      handle(code);
    } catch (error) {
      logger.error('[EquipmentScanner] Error processing scan:', error);
      haptics.error();
      showDialog({
        title: t('common.error'),
        message: t('equipment.scanError'),
        buttons: [
          { text: t('common.retry'), onPress: rearm },
          { text: t('common.cancel'), style: 'cancel', onPress: close },
        ],
      });
    }
  };

  return (
    <CodeScanner
      title={t('equipment.scanEquipment')}
      instructions={t(
        mode === 'serial' ? 'equipment.scanSerialInstructions' : 'equipment.scanInstructions',
      )}
      hint={
        <>
          <Text style={styles.hint}>{t('equipment.supportedFormats')}</Text>
          <Text style={styles.hint}>{CODE_NAMES}</Text>
        </>
      }
      frame={frame}
      busyText={isBusy ? t('common.loading') : null}
      onCode={take}
      onBack={close}
    />
  );
}

const styles = StyleSheet.create({ hint: { ...typography.small, color: white } });

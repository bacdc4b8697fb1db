/*
 * Puts a scan button beside a text field. The button opens the scanner with the field's mode, and
 * the code comes back through `useScanned`, not through the navigation. It ends in the same
 * `onChangeText` as typing does.
 */
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { FormField } from '@/ui/components/FormField';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { haptics } from '@/ui/haptics';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { spacing } from '@/ui/theme/tokens';
import { useScanned } from '../scanner/useScanned';

interface Props extends ComponentProps<typeof FormField> {
  mode: 'serial' | 'barcode';
  /**
   * Required here, since a scanned code is written through it as well.
   */
  onChangeText: (text: string) => void;
}

/** A code that can be typed or read with the camera. */
export function ScannedField({ mode, ...field }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  // The form shows one field of each mode at once. Under a shared name, a scanned barcode could
  // land in the serial number.
  useScanned(
    mode === 'serial' ? 'pendingScannedSerial' : 'pendingScannedBarcode',
    field.onChangeText,
  );
  const scan = () => {
    haptics.medium();
    navigation.navigate('EquipmentScanner', { mode });
  };
  // The settings after the spread win over the caller's: the keyboard must not alter a code.
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <FormField {...field} autoCapitalize="none" autoCorrect={false} />
      </View>
      <HeaderButton
        Icon={QRCodeIcon}
        label={t(mode === 'serial' ? 'equipment.scanEquipment' : 'equipment.scanBarcode')}
        onPress={scan}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: spacing.sm },
  field: { flex: 1 },
});

import { type NavigationProp, useIsFocused, useNavigation } from '@react-navigation/native';
import { type ComponentProps, useEffect, useEffectEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AthletesRoutes } from '@/app/shared/routes';
import { useStore } from '@/data/store/useStore';
import { FormField } from '@/ui/components/FormField';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { haptics } from '@/ui/haptics';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { spacing } from '@/ui/theme/tokens';

interface Props extends ComponentProps<typeof FormField> {
  mode: 'serial' | 'barcode';
  onChangeText: (text: string) => void;
}

/** A code that can be typed or read with the camera. */
export function ScannedField({ mode, ...field }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const isFocused = useIsFocused();
  const scanned = useStore((state) =>
    mode === 'serial' ? state.pendingScannedSerial : state.pendingScannedBarcode,
  );
  const take = useEffectEvent((text: string) => {
    const { setPendingScannedSerial, setPendingScannedBarcode } = useStore.getState();
    if (mode === 'serial') setPendingScannedSerial(null);
    else setPendingScannedBarcode(null);
    field.onChangeText(text);
  });
  useEffect(() => {
    // Another form may lie open below this one.
    if (scanned && isFocused) take(scanned);
  }, [scanned, isFocused]);

  const scan = () => {
    haptics.medium();
    navigation.navigate('EquipmentScanner', { mode });
  };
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

/*
 * Shows one button that retires an item or, if it is retired already, brings it back. A press
 * passes the item to `askToRetire`; the button keeps no state, so its label and colour turn only
 * when the parent passes in the changed item.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { askToRetire } from '../commands';
import { type Equipment, isEquipmentRetired } from '../model/equipment';

/** Writes at once, whatever else the form holds. */
export function RetireButton({ item }: { item: Equipment }) {
  const { t } = useTranslation();
  const colors = useColors();
  const isRetired = isEquipmentRetired(item);
  // The error colour marks retiring alone; bringing an item back has the accent colour, on border
  // and text alike.
  const color = isRetired ? colors.textAccent : colors.error;
  return (
    <Pressable
      role="button"
      onPress={() => void askToRetire(item)}
      style={[styles.button, { borderColor: color }]}
    >
      <Text style={[styles.text, { color }]}>
        {t(isRetired ? 'equipment.unretire' : 'equipment.retire')}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 52,
    borderWidth: 1.5,
    borderRadius: borderRadius.md,
  },
  text: { ...typography.body, fontWeight: typography.weights.semibold },
});
